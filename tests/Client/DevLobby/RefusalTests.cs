/*
 * Reads the public fields of the lobby's Codes type by reflection and collects the names of those
 * without an ErrorCode text, so a failure lists what is missing.
 */
using Knockabout.Data.Texts;
using Knockabout.DevLobby;

namespace Knockabout.Client.Tests.DevLobby;

public sealed class RefusalTests
{
    /// <summary>Without a row in ErrorCode players read only the number.</summary>
    [Fact]
    public void Every_refusal_has_its_sentence()
    {
        var codes = typeof(DevLobbyServer).Assembly.GetType("Knockabout.DevLobby.Rules.Codes")!.GetFields();
        Assert.NotEmpty(codes);
        Assert.Empty(codes.Where(code => ErrorCodeStaticData.GetErrorCode((int)code.GetRawConstantValue()!) is null).Select(code => code.Name));
    }
}
