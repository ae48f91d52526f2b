/*
 * Keeps the stickers the player owns and remembers which of them are still marked as new. Init
 * fills the list at a login without marking anything, while ChangeData adds what comes in later
 * and marks it. The marks are kept through PlayerPrefsManager and go by the lobby's id, not by the
 * table row.
 */
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>The player's stickers.</summary>
public sealed class UIPlayerEmoticonData
{
    readonly NewMarks<long> newEmoticons = new(() => PlayerPrefsManager.EmoticonList, value => PlayerPrefsManager.EmoticonList = value);
    readonly List<UIPlayerEmoticonItem> emoticons = [];

    public void Init(IEnumerable<EmoticonView> owned)
    {
        // Reads the marks again, since they are kept for each account.
        newEmoticons.Reload();
        emoticons.Clear();
        emoticons.AddRange(owned.Select(view => new UIPlayerEmoticonItem(view)));
    }

    public void ChangeData(IEnumerable<EmoticonView> changes)
    {
        // The filter runs as the loop goes, so an id that comes twice in one message is added
        // once. Stickers already owned stay untouched.
        foreach (var view in changes.Where(view => GetEmoticon(view.Id) is null))
        {
            emoticons.Add(new UIPlayerEmoticonItem(view));
            newEmoticons.Add(view.Id);
        }
        UIEvents.OnEmoticonChanged.RaiseAll();
    }

    /// <summary>
    /// This is the store's own list, not a copy: changing it changes what the player owns here.
    /// </summary>
    public List<UIPlayerEmoticonItem> GetAllEmoticon() => emoticons;

    public UIPlayerEmoticonItem? GetEmoticon(long id) => emoticons.Find(emoticon => emoticon.ID == id);

    public UIPlayerEmoticonItem? GetEmoticonByID(int rowID) => emoticons.Find(emoticon => emoticon.Emoticon?.ID == rowID);

    public bool CheckIsNewEmoticon(long id) => newEmoticons.Ids.Contains(id);

    public void DeleteNewEmoticon(long id) => newEmoticons.Remove(id);
}

/// <summary>A sticker, owned or for sale.</summary>
public sealed class UIPlayerEmoticonItem(long id, Emoticon? row)
{
    public UIPlayerEmoticonItem(EmoticonView view) : this(view.Id, EmoticonStaticData.GetEmoticon(view.TemplateId)) { }

    /// <summary>The lobby's name of it; 0 while the player doesn't own it.</summary>
    public long ID => id;

    public Emoticon? Emoticon => row;

    public UnlockTypes UnlockType => Kinds.GetRoleUnlockType(row?.unlockType);

    /// <summary>
    /// Null unless the sticker is unlocked through the shop and its parameter is a number.
    /// </summary>
    public Shop? ShopData => UnlockType == UnlockTypes.Shop && int.TryParse(row!.unlockParameter, out int goods) ? ShopStaticData.GetShop(goods) : null;
}
