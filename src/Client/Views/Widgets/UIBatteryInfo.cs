/*
 * Reads the battery at creation and then every five seconds, and passes known levels on to Show.
 * Show compares them with the level last drawn, not the last one read, so slow changes add up
 * until they are worth drawing.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A battery gauge, gone where there is no battery. It leaves out small steps, and turns red before the end.</summary>
public sealed class UIBatteryInfo : Component
{
    const float Interval = 5, Low = 0.2f, NearlyEmpty = 0.05f, CoarseStep = 0.05f, FineStep = 0.01f;

    public UIImage _percent = null!;
    public SceneObject _chargeObject = null!;

    float? shown;
    BatteryStatus lastStatus;
    double lastTime;

    protected override void OnCreate()
    {
        Owner.Active = Battery.Level >= 0;
        Read();
    }

    protected override void OnUpdate()
    {
        if (Clock.RealTime - lastTime >= Interval) Read();
    }

    void Read()
    {
        lastTime = Clock.RealTime;
        if (Battery.Level is >= 0 and var level) Show(level, Battery.Status);
    }

    void Show(float level, BatteryStatus status)
    {
        float step = MathF.Abs(level - (shown ?? float.MaxValue));
        // From 0.50 drawn, 0.46 changes nothing and 0.44 is drawn; at 0.05 or below, steps of 0.01
        // count. The first level always passes.
        if (level > NearlyEmpty ? step > CoarseStep : step >= FineStep) shown = _percent.FillAmount = level;
        _percent["tone"] = level < Low && status != BatteryStatus.Charging ? "coral" : null;
        // An unknown status leaves the charging sign as it was.
        if (status != lastStatus && status != BatteryStatus.Unknown) _chargeObject.Active = status == BatteryStatus.Charging;
        lastStatus = status;
    }
}
