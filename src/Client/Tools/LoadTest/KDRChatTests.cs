/*
 * Drives a load test from login to exit code. OnStart reads the options, adds a pump that calls
 * Update on every client in the loop's message phase, and starts Run. Run logs the clients in,
 * then either waits for the registrations or lets Work repeat rounds of SimulaterTestsWork:
 * prework, Rest, request, wait for the answers. The routines poll flags on the clients; the
 * listeners that set them run in the pump, so it must stand before Run starts. Waits for clients
 * end after Patience at the latest, and clients that are out are not waited for.
 */
using System.Collections;
using System.Globalization;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>Tests a lobby with many clients at once, as the command line says, and writes what they measured.</summary>
public sealed class KDRChatTests : Component
{
    /// <summary>Nothing is waited for longer than that.</summary>
    const double Patience = 60;

    /// <summary>The clients stand on a line to the north, a metre apart.</summary>
    const float FirstLatitude = 32.04121f, LatitudeStep = 0.00001f;

    readonly List<BaseTestsWork> works = [];
    IDisposable? pump;
    float latitude = FirstLatitude;

    public int clientCount = 5;
    public WorkType workType = WorkType.Register;
    public string targetUID = "QR9971,QR9972,QR9973,QR9974,QR9975,QR9976,QR9977,QR9978,QR9979";
    public int attNum = 13;

    /// <summary>For so long the work is repeated.</summary>
    public int seconds;

    /// <summary>Places of the clients: a list of <see cref="UserInfo"/> as JSON.</summary>
    public string text = "";

    public string[] args = Environment.GetCommandLineArgs();

    public string _serverIP = "127.0.0.1";
    public int _serverPort = 8888;

    /// <summary>Set at the end: 0 if every client got all its answers.</summary>
    public int? ExitCode { get; private set; }

    /// <summary>Clients that were refused, lost their connection or got no answer.</summary>
    public int Lost => works.Count(work => !work.isReady || work.IsLost || workType != WorkType.Register && !work.CheckIsFinish);

    /// <summary>Answers that arrived, over all rounds.</summary>
    public int Answers { get; private set; }

    public static string GetCommandString(string[] args, string startWith, string defaultString)
    {
        int place = Array.FindIndex(args, arg => arg.Equals(startWith, StringComparison.OrdinalIgnoreCase));
        // An option at the very end, without a value, falls back to the default. Whatever follows
        // is taken as the value: "-num -type 3" gives -type for -num, and GetCommandInt throws.
        return place >= 0 && place + 1 < args.Length ? args[place + 1] : defaultString;
    }

    /// <exception cref="FormatException">It is no whole number.</exception>
    public static int GetCommandInt(string[] args, string startWith, int defaultInt)
    {
        var text = GetCommandString(args, startWith, $"{defaultInt}");
        return int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : throw new FormatException($"{startWith} wants a number, not {text}");
    }

    protected override void OnStart()
    {
        try
        {
            ReadOptions();
        }
        catch (FormatException e)
        {
            Log.Error(e.Message);
            End(2);
            return;
        }
        pump = Loop.Add(Phase.Messages, () => works.ForEach(work => work.Update()));
        StartRoutine(Run());
    }

    protected override void OnDestroy()
    {
        // Null if the options were wrong, as OnStart then returns before the pump is added.
        pump?.Dispose();
        works.ForEach(work => work.Close());
    }

    /// <summary>
    /// 0 means that no client was lost, 1 that some were, 2 that the options could not be read.
    /// </summary>
    void End(int exitCode)
    {
        ExitCode = exitCode;
        Loop.End();
    }

    void ReadOptions()
    {
        _serverIP = GetCommandString(args, "-ip", _serverIP);
        _serverPort = GetCommandInt(args, "-port", _serverPort);
        if (!Uri.IsWellFormedUriString($"http://{_serverIP}:{_serverPort}/", UriKind.Absolute)) throw new FormatException($"{_serverIP}:{_serverPort} is no place, such as 127.0.0.1:7700");
        clientCount = GetCommandInt(args, "-num", clientCount);
        workType = (WorkType)GetCommandInt(args, "-type", (int)workType);
        targetUID = GetCommandString(args, "-targetuid", targetUID);
        attNum = GetCommandInt(args, "-attnum", attNum);
        seconds = GetCommandInt(args, "-seconds", seconds);
        if (GetCommandString(args, "-text", "") is { Length: > 0 } file) text = ReadPlaces(file);
    }

    static string ReadPlaces(string file)
    {
        if (!File.Exists(file)) throw new FormatException($"{file}: there is no such file");
        var places = File.ReadAllText(file);
        // The parsed list is only a check, so that a file yielding null ends the run like any
        // other bad option; LogIn parses the text again.
        return Util.ToObject<List<UserInfo>>(places) is null ? throw new FormatException($"{file} is no list of places") : places;
    }

    IEnumerator Run()
    {
        Log.Info("程序已启动");
        Log.Info($"目标IP：{_serverIP}");
        Log.Info($"准备启动客户端个数：{clientCount}");
        Log.Info($"WorkType：{workType}");
        if (workType != WorkType.Register) Log.Info("每个客户端通讯次数：1");

        long start = Util.ToUnixMilliseconds(Clock.Now);
        yield return LogIn();
        if (workType == WorkType.Register) yield return WaitForAll(start);
        else yield return Work();
        if (workType != WorkType.None || !works.Exists(work => work.isReady)) End(Lost == 0 ? 0 : 1); // idle clients stay, if there are any
    }

    /// <summary>New accounts all come at once; otherwise one after the other.</summary>
    IEnumerator LogIn()
    {
        var infos = Util.ToObject<List<UserInfo>>(text) ?? [];
        for (int i = 0; i < clientCount; i++)
        {
            // Clients beyond the end of the list of places get null.
            var work = Works.GetWork(new(_serverIP, _serverPort, workType, infos.ElementAtOrDefault(i), targetUID, attNum));
            works.Add(work);
            var login = StartRoutine(work.Start());
            // Registering clients overlap; the others get up to 60 seconds each, and a login that
            // takes longer keeps running while the next one starts.
            if (workType == WorkType.Register) continue;
            double end = Clock.RealTime + Patience;
            while (!login.IsOver && Clock.RealTime < end) yield return null;
        }
    }

    IEnumerator WaitForAll(long start)
    {
        Log.Info($"开始时间:{start}");
        yield return Until(works, work => work.isReady);
        long end = Util.ToUnixMilliseconds(Clock.Now);
        Log.Info($"所有注册登录结束，成功 {works.Count(work => work.isReady)}，结束时间:{end} 耗时:{end - start}");
        Log.Info("已完成所有预置任务，退出程序。");
    }

    IEnumerator Work()
    {
        yield return Wait.Seconds(1);
        int ready = works.Count(work => work.isReady);
        if (ready == 0)
        {
            Log.Info("没有客户端连上服务器，退出程序");
            yield break;
        }
        Log.Info($"已经启动{ready}个客户端，{clientCount - ready}个启动失败，准备执行通讯任务...");
        yield return Wait.Seconds(1);
        Log.Info("启动通讯任务......");
        double end = Clock.RealTime + seconds;
        // One round runs even with seconds at 0, and a broken connection ends the repetition.
        do yield return SimulaterTestsWork();
        while (Clock.RealTime < end && works.All(work => !work.IsLost));
        Report();
        if (workType != WorkType.None) Log.Info("已完成所有预置任务，退出程序。");
    }

    IEnumerator SimulaterTestsWork()
    {
        var ready = works.Where(work => work.isReady).ToList();
        // Rest() keeps isPreSuccess, so prework that succeeded isn't sent again in later rounds.
        foreach (var work in ready.Where(work => !work.workData.isPreSuccess)) work.SendPreRequest(latitude += LatitudeStep);
        yield return Until(ready, work => work.CheckIsPreFinished);
        // Must come before the requests: a receiveTime left from the last round would make
        // CheckIsFinish true at once.
        ready.ForEach(work => work.Rest());
        // Clients whose prework timed out send nothing; their cleared times make them count as
        // lost.
        var able = ready.FindAll(work => work.CheckIsPreFinished);
        foreach (var work in able) work.SendRequest(latitude += LatitudeStep);
        yield return Until(able, work => work.CheckIsFinish);
        Answers += ready.Count(work => work.CheckIsFinish);
    }

    void Report()
    {
        Log.Info($"模拟{workType}通讯结束，准备输出信息......");
        Log.Info("开始输出信息：");
        for (int i = 0; i < works.Count; i++) Log.Info($"{i}.{works[i].GetResultInfo()}");
        // An unanswered client has receiveTime 0, so its cost would be negative; it is entered as
        // 0. Min and Max need at least one client, which Work ensures by leaving when none is
        // ready.
        var costs = works.Select(work => Math.Max(0, work.GetCostTime)).ToList();
        if (workType != WorkType.ReceiveBoardCast) Log.Info($"总计发出{works.Count}条，最短耗时{costs.Min()}毫秒，最长耗时{costs.Max()}毫秒。");
    }

    static IEnumerator Until(List<BaseTestsWork> clients, Func<BaseTestsWork, bool> condition)
    {
        double end = Clock.RealTime + Patience;
        // Waits a frame before the first test, even for an empty list.
        do yield return null;
        while (Clock.RealTime < end && !clients.TrueForAll(client => client.IsOut || condition(client)));
    }
}
