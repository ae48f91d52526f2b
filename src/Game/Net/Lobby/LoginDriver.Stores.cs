/*
 * Writes the login's role data into the player's stores and has later answers for time and
 * province written there too.
 */
using Knockabout.Game.App;

namespace Knockabout.Game.Net;

partial class LoginDriver
{
    partial void FillStores(RoleInitView role)
    {
        UIPlayerData.SetPlayerBaseData(role);
        // Registered before OnLogin sends its time request, so the answer finds its handler.
        Lobby.Keep<SyncTimeResponse>(OnTime);
        Lobby.Keep<GetProvinceCodeResponse>(OnProvince);
    }

    static void OnTime(SyncTimeResponse answer) => UICommonData.SetServerTime(answer.Time);

    static void OnProvince(GetProvinceCodeResponse answer) => UIPlayerData.BaseData.Pcode = answer.ProvinceCode;
}
