namespace Knockabout.Client.Stores;

/// <summary>The moves that the player's puppets can show.</summary>
public sealed class UIPlayerAnimsData
{
    public List<UIPlayerAnim> AnimList { get; } = [];

    public void Init(IEnumerable<ActionView> moves)
    {
        AnimList.Clear();
        ChangeData(moves);
    }

    public void ChangeData(IEnumerable<ActionView> moves)
    {
        foreach (var view in moves)
        {
            var move = GetPlyerAnimByAnimID(view.TemplateId);
            if (move is null) AnimList.Add(move = new UIPlayerAnim(view.TemplateId));
            move.expiryDate = view.ExpireTime;
        }
    }

    public UIPlayerAnim? GetPlyerAnimByAnimID(int id) => AnimList.Find(move => move.ID == id);
}

public sealed class UIPlayerAnim(int id)
{
    string expiry = "";

    public int ID => id;

    /// <summary>Until when it is lent; empty when it stays for good.</summary>
    public string expiryDate { get => expiry; set => expiry = value; }

    public bool CanUse => !Expiry.IsOver(expiry);

    /// <summary>Lends it for longer. False for what isn't lent.</summary>
    public bool UpdateExpiryDate(int seconds) => Expiry.Extend(ref expiry, seconds);
}
