/*
 * Fills one cell with a gift's icon, tooltip and number, looking the gift up by the kind that its
 * type stands for.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A gift in a letter; pale once it was taken.</summary>
public sealed class UIMailAttachment : Component
{
    const float Pale = 0.45f;

    /// <summary>As tables call what letters carry.</summary>
    static readonly string[] kinds = ["item", "role", "item", "item", "emoticon", "roleskin", "personalanimation", "prop"];

    public UISpecialIcon itemIcon = null!;
    public SceneObject itemNumBg = null!;
    public UIText itemNum = null!;

    public void Open(UIPlayerMailAttachment gift, bool isTaken)
    {
        // The type is an index: 1 gives "role", 2 gives "item". One beyond the list gives an empty
        // kind instead of an exception.
        var kind = kinds.ElementAtOrDefault((int)gift.type) ?? "";
        var thing = Gift.Of(kind, gift.itemID);
        // Without an icon the whole cell is hidden. Set both ways, so that a reused cell shows
        // again.
        Owner.Active = thing.Icon != "";
        itemIcon.SetIcon(thing.Quality, thing.Icon, thing.IsPiece);
        itemIcon.Get<ButtonToolTip>()!.Init(thing, kind);
        Owner.GetOrAdd<CanvasGroup>().Alpha = isTaken ? Pale : 1;
        (itemNumBg.Active, itemNum.Text) = (thing.IsCounted, $"×{gift.itemNum}");
    }
}
