using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Knockabout.Data.Texts;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Arenas;

/// <summary>
/// Small life in an arena, written in Lua: content/Bundles/Lua/NAME.lua with any of the functions awake, start, update, ondestroy,
/// onenable and ondisable. It moves what is seen, never what is solid, or a match's host and its guests would disagree.
/// </summary>
public sealed partial class ScriptBehaviour : Component
{
    public const double GCInterval = 1;

    const string Folder = "Bundles/Lua/";

    /// <summary>The file's name.</summary>
    public string luaScriptName = "";

    /// <summary>The text itself, for one that has no file.</summary>
    public string luaScript = "";

    /// <summary>Names of objects below this one's parent that the script may show, move, turn and play effects on.</summary>
    public string injections = "";

    int[] hooks = [];
    StructTest[] things = [];

    /// <summary>The text of a key, filled with values. Values stay as they are, whatever stands in them; what grows too long is cut.</summary>
    public static string CombineStrings(string key, string[] values)
    {
        var said = new StringBuilder();
        var text = LanguageStaticData.GetInformationByCode(key);
        foreach (var part in Blanks.Split(text[..Math.Min(text.Length, ScriptCage.LongestText)]))
        {
            said.Append(part is ['{', .. var number, '}'] && int.TryParse(number, out int place) && place < values.Length ? values[place] : part);
            if (said.Length > ScriptCage.LongestText) return said.ToString(0, ScriptCage.LongestText);
        }
        return said.ToString();
    }

    public static string? CustomLoaderFromScriptResourcesPath(string fileName) => Assets.Exists(Folder + fileName, ".lua") ? Assets.Text(Folder + fileName, ".lua") : null;

    internal void Act(int thing, ScriptAct act, Vector3 numbers, string word)
    {
        if (things.ElementAtOrDefault(thing).GetGo(thing, act) is not { } target || !target.Exists() || !float.IsFinite(numbers.LengthSquared())) return;
        switch (act)
        {
            case ScriptAct.Show: target.Active = numbers.X != 0; break;
            case ScriptAct.Move: target.LocalPosition = numbers; break;
            case ScriptAct.Turn: target.LocalAngles = numbers; break;
            case ScriptAct.Play: EffectManager.Play(word, target); break;
        }
    }

    protected override void OnCreate()
    {
        string[] names = injections.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        things = [new(Seen(Owner)), .. names.Select(name => new StructTest(Seen((Owner.Parent ?? Owner).FindDeep(name))))];
        var text = luaScript != "" ? luaScript : CustomLoaderFromScriptResourcesPath(luaScriptName);
        if (text is null) Log.Error($"{luaScriptName}: there is no such script in {Folder}");
        else hooks = ScriptCage.Run(this, text, luaScriptName, names) ?? [];
        Call(ScriptHook.Awake);
    }

    protected override void OnEnable() => Call(ScriptHook.OnEnable);

    protected override void OnStart() => Call(ScriptHook.Start);

    protected override void OnUpdate()
    {
        Call(ScriptHook.Update);
        ScriptCage.CollectGarbage();
    }

    protected override void OnDisable() => Call(ScriptHook.OnDisable);

    protected override void OnDestroy()
    {
        Call(ScriptHook.OnDestroy);
        End();
        ScriptCage.Forget(this);
    }

    /// <summary>A script that has failed would fail fifty times a second, and keep its memory from the others.</summary>
    void Call(ScriptHook hook)
    {
        if (hooks.Length > 0 && hooks[(int)hook] != 0 && !ScriptCage.Call(hooks[(int)hook], luaScriptName)) End();
    }

    void End()
    {
        ScriptCage.Forget(hooks);
        (hooks, things) = ([], []);
    }

    [GeneratedRegex(@"(\{\d+\})")]
    private static partial Regex Blanks { get; }

    static SceneObject? Seen(SceneObject? thing)
    {
        if (thing is null || thing.GetAllInChildren<Body>(includeInactive: true).Count + thing.GetAllInChildren<Collider>(includeInactive: true).Count == 0) return thing;
        Log.Error($"{thing.Name} is solid: scripts may not move it");
        return null;
    }
}
