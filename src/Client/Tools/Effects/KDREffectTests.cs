/*
 * Plays the effects that the skill tables name, one after another, and reports whether each one
 * loads. StartTest fetches the ignore list and the configuration, has GetAllPath gather the paths,
 * and runs Try on each; Say puts a step into effName, which OnUpdate shows, and into the log.
 * isStart hides the start button during a run. The ignore list must arrive before GetAllPath runs,
 * as that reads ignoreString.
 */
using System.Collections;
using System.Globalization;
using Knockabout.Client.Link;
using Knockabout.Data.Helpers;
using Knockabout.Data.Packs;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Tools;

/// <summary>Loads every effect of the skills, shows it for two seconds and lets it go.</summary>
public sealed class KDREffectTests : Component
{
    const float SecondsToLook = 2, SecondsBetween = 0.1f;
    const int SecondsToWait = 15;
    const string TakesCheckList = "0";

    public UIText displayText = null!;
    public SceneObject btnObj = null!;

    readonly List<SceneObject> standing = [];
    string effName = "", ignoreString = "";
    bool isStart;

    /// <summary>How an effect is loaded and given back. Without a cache of assets the first four do the same.</summary>
    public enum TestType
    {
        ResourcesLoad_Destroy, ResourcesLoad_Destroy_UnloadUnusedAssets, AssetsCacheLoad_RecycleAsset, AssetsCacheLoad_DestroyAsset,

        /// <summary>Leaves everything standing.</summary>
        AssetsCacheLoad_Only,

        /// <summary>Clears everything away in the end.</summary>
        AssetsCacheLoad_FinalDestroyAll,
    }

    public string Status => effName;

    public void OnClickStart() => StartRoutine(StartTest());

    /// <summary>Each effect once. A check list names further ones, a line each.</summary>
    public string[] GetAllPath(string checkList)
    {
        var paths = new List<string>();
        // The first field of taskParam counts as a name unless it is empty or a number: "Hit,1"
        // adds Fx/Hit, while "0.5,Hit" adds nothing.
        foreach (var task in SkillTaskStaticData.Instance.Data.Where(task => task.taskType == "PlayParticle"))
            if (task.taskParam.Split(',')[0] is { Length: > 0 } name && !float.TryParse(name, CultureInfo.InvariantCulture, out _)) paths.Add("Fx/" + name);
        foreach (var names in SkillStaticData.Instance.Data.SelectMany(skill => (string[])[skill.bfxPrefabName, skill.fxPrefabName]))
            foreach (var name in Names(names, ';')) paths.AddRange(["Fx/" + name, $"Fx/{name}_body"]);
        foreach (var condition in SkillConditionStaticData.Instance.Data) paths.AddRange(Names(condition.particlePrefabName, ';').Select(name => "Fx/ExplosionParticle/" + name));
        paths.AddRange(Names(checkList, '\n'));
        var ignored = Names(ignoreString, ',');
        // Ignored names match the end of a path, so Boom also drops Fx/BigBoom.
        return [.. paths.Distinct().Where(path => !ignored.Any(path.EndsWith))];
    }

    protected override void OnUpdate()
    {
        btnObj.Active = !isStart;
        displayText.Text = effName;
    }

    IEnumerator StartTest()
    {
        isStart = true;
        yield return Fetch("/ignoreList.txt", text => ignoreString = text);
        var (config, checkList) = ("", "");
        yield return Fetch("/config.txt", text => config = text);
        // Needs at least two fields and a number first: "5,0" chooses
        // AssetsCacheLoad_FinalDestroyAll and fetches the check list too. A number outside
        // TestType gets through here, but Try then reports each path as failed.
        if (config.Split(',') is not [var number, var selector, ..] || !int.TryParse(number, CultureInfo.InvariantCulture, out int type))
        {
            Say("参数解析失败，已退出。");
            isStart = false;
            yield break;
        }
        if (selector.Trim() == TakesCheckList) yield return Fetch("/checkList.txt", text => checkList = text);
        var (method, paths) = ((TestType)type, GetAllPath(checkList));
        // Past the last path ElementAtOrDefault gives null, and Try then names no next effect.
        for (int i = 0; i < paths.Length; i++) yield return Try(method, paths[i], paths.ElementAtOrDefault(i + 1));
        Say($"全部结束 开始收尾：{method}");
        if (method == TestType.AssetsCacheLoad_FinalDestroyAll)
            foreach (var left in standing) left.Destroy();
        // With AssetsCacheLoad_Only the list is emptied but the effects stay in the scene.
        standing.Clear();
        Say("结束");
        isStart = false;
    }

    IEnumerator Try(TestType method, string path, string? following)
    {
        Say($"{method} 正在加载资源...{path}");
        var effect = Enum.IsDefined(method) && Exists(path) ? EffectManager.PlayAt(path, Position) : null;
        Say($"加载资源{(effect is null ? "失败" : "成功")}:{path}");
        if (effect is null) yield break;

        yield return Wait.Seconds(SecondsToLook);
        Say($"正在卸载...{path}");
        // Compares by the order of TestType: the two values from AssetsCacheLoad_Only on keep the
        // effect, the four before it destroy it here. A value added to the enum falls on one side
        // by its place.
        if (method >= TestType.AssetsCacheLoad_Only) standing.Add(effect);
        else effect.Destroy();
        Say($"已卸载...{path}:成功{(following is null ? "" : $"下一个资源为{following}")}等待下一个资源");
        yield return Wait.Seconds(SecondsBetween);
    }

    /// <summary>An unknown name would play as an empty object.</summary>
    static bool Exists(string path) =>
        path[(path.LastIndexOf('/') + 1)..] is var name && (Assets.Exists("Fx/" + name) || Assets.Load<Effect>("Effects/" + name) is not null);

    void Say(string status)
    {
        effName = status;
        Log.Info(status);
    }

    static string[] Names(string text, char between) => text.Split(between, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>The lobby hands out what lies beside its packs; a scene that was opened without one reads it there.</summary>
    static IEnumerator Fetch(string name, Action<string> take)
    {
        // A missing answer becomes an empty text, so a run goes on without an ignore list but
        // stops without a configuration. The file branch calls take at once and returns an empty
        // routine, so callers can yield either way.
        if (Config.ASSET_URL_ROOT != "") return WebRequestManager.GetMethodToUrlCoroutine(Config.ASSET_URL_ROOT + name, SecondsToWait, (_, answer) => take(answer?.Text.Trim() ?? ""));
        take(Util.ReadTextFromFile(Config.INPUT_PATH + name).Trim());
        return Array.Empty<object>().GetEnumerator();
    }
}
