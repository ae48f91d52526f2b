using Knockabout.Client.Link;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Gifts for those who know the word.</summary>
public sealed class UIShopExchange : UIShopBase
{
    public UIInput inputField = null!;

    string code => inputField.Text.Trim();

    public void Open()
    {
        Owner.Active = true;
        ShowView();
    }

    void OnClickExchangeButton()
    {
        if (code != "") Lobby.Ask<UseCdkResponse>(this, new UseCdkRequest { Cdk = code });
    }
}
