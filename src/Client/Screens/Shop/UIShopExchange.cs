using Knockabout.Client.Link;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Gifts for those who know the word.</summary>
public sealed class UIShopExchange : UIShopBase
{
    public UIInput inputField = null!;
    public UIButton redeemButton = null!;

    /// <summary>As it was typed: which blanks and capitals count, the lobby knows.</summary>
    string code => inputField.Text;

    public void Open()
    {
        Owner.Active = true;
        redeemButton.Interactable = code != "";
        ShowView();
    }

    protected override void OnCreate() => inputField.Entered += OnClickExchangeButton;

    void OnCodeChanged(string text) => redeemButton.Interactable = code != "";

    void OnClickExchangeButton()
    {
        if (code != "") Lobby.Ask<UseCdkResponse>(this, new UseCdkRequest { Cdk = code }, _ => inputField.Text = "", learnRefusal: _ => inputField.MendForKeys());
    }
}
