/*
 * Runs the load test program inside the test's own process against the lobby, and judges it by its
 * exit code and by the lines it logs. Run adds the program to a scene and waits for its code: 0
 * when the work was done, 1 when no client got through, 2 for options that make no sense.
 */
using Knockabout.Client.Tools;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

public sealed class LoadTestTests : LobbyGame
{
    readonly List<string> lines = [];

    public LoadTestTests()
    {
        Server.Knobs.WritesTestMails = true;
        // The event outlives this object, so Dispose has to take Note off again, or later tests
        // would write into this list.
        Log.Written += Note;
    }

    public static TheoryData<WorkType> Kinds => [.. Enum.GetValues<WorkType>().Where(kind => kind != WorkType.None)];

    public override void Dispose()
    {
        Log.Written -= Note;
        base.Dispose();
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Every_kind_of_work_gets_its_answers(WorkType kind)
    {
        Assert.Equal(0, Run("-type", $"{(int)kind}", "-num", "3"));
        // Registering ends with a summary of its own, and for ReceiveBoardCast only the exit code
        // counts.
        if (kind == WorkType.Register) Assert.Contains(lines, line => line.StartsWith("所有注册登录结束，成功 3，"));
        else if (kind != WorkType.ReceiveBoardCast) Assert.Contains(lines, line => line.StartsWith("总计发出3条，最短耗时"));
    }

    [Theory]
    [InlineData("0")]       // went on for ever without a client
    [InlineData("12")]
    public void Without_a_lobby_the_test_says_so_and_ends(string kind)
    {
        // Run still reads the port of the closed lobby, so the clients knock where nobody listens.
        Server.Dispose();
        Assert.Equal(1, Run("-type", kind, "-num", "1"));
        Assert.Contains("没有客户端连上服务器，退出程序", lines);
    }

    [Fact]
    public void Nobody_waits_for_a_client_that_the_lobby_has_refused()
    {
        Server.Knobs.RefuseNext(nameof(LoginRequest), 1);
        double start = Clock.RealTime;
        // One of two clients is refused; the test has to end with 1 soon, not wait for both.
        Assert.Equal(1, Run("-type", "5", "-num", "2"));
        Assert.InRange(Clock.RealTime - start, 0, 10);
    }

    /// <summary>Some of them used to keep the program running for ever.</summary>
    [Theory]
    [InlineData("-num", "many")]
    [InlineData("-num", "99999999999")]
    [InlineData("-ip", "no where")]
    public void What_makes_no_sense_ends_the_test(string option, string value) => Assert.Equal(2, Run(option, value));

    void Note(string line, bool isError) => lines.Add(line);

    int Run(params string[] args)
    {
        var test = SceneTree.Create("Load test").Add<KDRChatTests>(test => test.args = ["-port", $"{Server.Port}", .. args]);
        Play.Until(() => test.ExitCode is not null, seconds: 100_000);
        return test.ExitCode!.Value;
    }
}
