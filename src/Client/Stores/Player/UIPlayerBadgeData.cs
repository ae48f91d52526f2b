using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>The player's badge pages.</summary>
public sealed class UIPlayerBadgeData
{
    public List<UIPlayerBadgePage> BadgeList { get; } = [];

    public void Init(IEnumerable<KeyValuePair<int, RoleBadgePageView>> pages)
    {
        BadgeList.Clear();
        ChangeData(pages);
    }

    public void ChangeData(IEnumerable<KeyValuePair<int, RoleBadgePageView>> pages)
    {
        foreach (var (index, page) in pages)
        {
            GetUIPlayerBadgePageByIndex(index).ChangeData(page);
            UIEvents.OnBadgePageChanged.RaiseAll(index);
        }
    }

    /// <summary>A page that the player hasn't opened yet is a locked one.</summary>
    public UIPlayerBadgePage GetUIPlayerBadgePageByIndex(int index)
    {
        if (BadgeList.Find(page => page.index == index) is { } kept) return kept;
        var locked = new UIPlayerBadgePage(index);
        BadgeList.Add(locked);
        return locked;
    }
}

/// <summary>Seats with badges, which a player can change as a whole.</summary>
public sealed class UIPlayerBadgePage(int number)
{
    public int index => number;

    public long ID { get; private set; }

    public string name { get; private set; } = "";

    /// <summary>Seat to badge; 0 is free, below 0 locked.</summary>
    public Dictionary<int, int> badgeDic { get; private set; } = [];

    public bool isLocked => ID == 0;

    public void ChangeData(RoleBadgePageView page) => (ID, name, badgeDic) = (page.Id, page.Name, new Dictionary<int, int>(page.BadgeMap));
}
