using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>For developers: logs in at another account server. The first address that was typed is offered from then on.</summary>
public sealed class UITempURL : UIView
{
    const string Key = "url";

    public UIInput _url = null!;

    bool _hasUrl;

    static string Default => $"http://{DynamicConfigStaticData.Config.LobbyURL_Public_Test}/login";

    protected override void OnEnable()
    {
        var known = Preferences.GetText(Key);
        _hasUrl = known != "";
        _url.Text = _hasUrl ? known : Default;
    }

    void OnOKButtonClicked()
    {
        if (_url.Text == "") return;
        if (!_hasUrl) Preferences.Set(Key, _url.Text);
        UIEvents.ConnectAccount?.Invoke(_url.Text);
    }
}
