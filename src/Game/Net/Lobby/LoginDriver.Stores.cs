using Google.Protobuf;
using Knockabout.Game.App;

namespace Knockabout.Game.Net;

partial class LoginDriver
{
    partial void FillStores(RoleInitView role)
    {
        UIPlayerData.SetPlayerBaseData(role);
        Keep<SyncTimeResponse>(OnTime);
        Keep<GetProvinceCodeResponse>(OnProvince);
    }

    static void OnTime(SyncTimeResponse answer) => UICommonData.SetServerTime(answer.Time);

    static void OnProvince(GetProvinceCodeResponse answer) => UIPlayerData.BaseData.Pcode = answer.ProvinceCode;

    /// <summary>Listens from now on, and once only, however often the player logs in.</summary>
    static void Keep<T>(Action<T> listener) where T : IMessage
    {
        Lobby.Ignore(listener);
        Lobby.Listen(listener);
    }
}
