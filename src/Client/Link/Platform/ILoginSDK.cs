namespace Knockabout.Client.Link;

/// <summary>A platform's own login. Whoever brings one reports a finished login to <see cref="LoginSDKManager.OnLoginSuccess"/>.</summary>
public interface ILoginSDK
{
    void Login();
    bool Initialize();
    void Logout();
    void ChangeAccount();
    void BindAccount();

    /// <summary>The login's data as the game keeps them.</summary>
    string FormatLoginDataJson(string sourceDataJson);

    bool CheckIsGuestAccount(string data);
}
