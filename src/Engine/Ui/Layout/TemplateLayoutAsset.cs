/*
 * Loads positions for the parts of templates from JSON and applies those for one kind of screen to
 * an object that was made. Read fills the list through Add, and Place searches it by the object's
 * name. Screen works out the present device type, but Place uses the one that its caller passes.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Wide screens have room that narrow ones lack: where the parts of templates stand on each.</summary>
public sealed class TemplateLayoutAsset
{
    /// <summary>Halfway to the next shape.</summary>
    const float WidestFourInThree = 1.47f, WidestSixteenInTen = 1.69f;

    static readonly JsonSerializerOptions options = new() { IncludeFields = true, Converters = { new JsonStringEnumConverter() } };

    readonly List<TemplateLayout> layouts = [];

    /// <summary>
    /// A notch decides before the shape does. Otherwise 1024 by 768 gives 1.33 and FourInThree,
    /// 1280 by 800 gives 1.6 and SixteenInTen, and 1920 by 1080 gives 1.78 and the last case.
    /// </summary>
    public static Devicetype Screen =>
        DevicesAdapter.IsNotched ? Devicetype.NotchedPhone
        : Devices.ScreenSize.X < Devices.ScreenSize.Y * WidestFourInThree ? Devicetype.FourInThree
        : Devices.ScreenSize.X < Devices.ScreenSize.Y * WidestSixteenInTen ? Devicetype.SixteenInTen
        : Devicetype.SixteenInNine;

    public static TemplateLayoutAsset Read(string path)
    {
        var asset = new TemplateLayoutAsset();
        foreach (var layout in Assets.Assets.Json<List<TemplateLayout>>(path, options) ?? []) asset.Add(layout);
        return asset;
    }

    public void Add(TemplateLayout layout) => layouts.Add(layout);

    public void Remove(int index)
    {
        if (index >= 0 && index < layouts.Count) layouts.RemoveAt(index);
    }

    /// <summary>Parts without a place for that screen stay where they are.</summary>
    public void Place(SceneObject made, Devicetype screen)
    {
        // Where several layouts name the same part, the later one overwrites the earlier; within
        // one child the first position for the screen counts.
        foreach (var child in layouts.Where(layout => made.IsNamed(layout.Template)).SelectMany(layout => layout.Children))
            if (child.Positions.Find(p => p._type == screen) is { } place && made.Find(child.Child) is { } part) part.LocalPosition = place._localPosition;
    }
}
