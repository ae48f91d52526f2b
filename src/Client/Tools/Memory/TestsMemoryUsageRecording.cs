using System.Collections;
using System.Globalization;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;

namespace Knockabout.Client.Tools;

/// <summary>Writes down every two minutes, and when A is pressed, what the match keeps in memory.</summary>
public sealed class TestsMemoryUsageRecording : Component
{
    const double Interval = 120;

    public double startT;

    protected override void OnUpdate()
    {
        if (!GameNetworkManager.Exists || Clock.RealTime - startT <= Interval && !Devices.WasPressed(Key.A)) return;
        startT = Clock.RealTime;
        StartRoutine(Record(new TestMemoryUsageLog(Util.ToUnixSeconds(DateTime.Now).ToString(CultureInfo.InvariantCulture))));
    }

    static IEnumerator Record(TestMemoryUsageLog log)
    {
        const string Name = "GameNetworkManager.Instance";
        yield return log.StartGenericType(Name, GameNetworkManager.Instance);
        yield return log.StartRecordWithWhile(Name, GameNetworkManager.Instance);
    }
}
