/*
 * Finds or adds each prop by its template id, writes the new values into it and then raises
 * OnPuppetPropChanged, for the first fill as for later changes.
 */
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>The player's props.</summary>
public sealed class UIPlayerPropData
{
    public List<UIPlayerProp> PropList { get; } = [];

    /// <summary>
    /// Goes by count, since a mere lookup can leave a prop with 0 in the list.
    /// </summary>
    public bool isOwn => PropList.Exists(prop => prop.count > 0);

    public void Init(IEnumerable<RolePropView> props)
    {
        PropList.Clear();
        ChangeData(props);
    }

    public void ChangeData(IEnumerable<RolePropView> props)
    {
        foreach (var view in props)
        {
            var prop = GetUIPlayerPropByIndex(view.TemplateId);
            (prop.dynamicID, prop.count) = (view.Id, view.Count);
            UIRoleData.OnPuppetPropChanged.RaiseAll(prop.ID);
        }
    }

    /// <summary>Also for a prop that the player never had.</summary>
    public UIPlayerProp GetUIPlayerPropByIndex(int id)
    {
        if (PropList.Find(prop => prop.ID == id) is { } kept) return kept;
        var added = new UIPlayerProp(id);
        // The list grows here, so a loop over PropList must not call this.
        PropList.Add(added);
        return added;
    }
}
