using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

/// <summary>Props of one kind that the player may take into a match.</summary>
public sealed class UIPlayerProp(int id)
{
    public int ID => id;

    public long dynamicID { get; set; }

    public int count { get; set; }

    public Prop? prop { get; } = PropStaticData.GetProp(id);
}
