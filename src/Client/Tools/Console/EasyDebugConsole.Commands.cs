using System.Globalization;
using System.Text;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Input;
using Knockabout.Engine.Ui;
using Knockabout.Engine;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Tools;

/// <summary>What can be ordered: GenProp:30100 or just 30100 brings a prop, CastSkill:11601 casts; Fall and Respawn need no number.</summary>
public sealed partial class EasyDebugConsole
{
    const int PropsInALine = 3, IdWidth = 8, MostOffers = 6;

    public UIInput reflectionText = null!;
    public UIText offerText = null!;

    /// <summary>What the player's own puppet is to do.</summary>
    static readonly Dictionary<string, Action> own = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Fall"] = () => FightEvents.OnRequestToFall?.Invoke(),
        ["Respawn"] = () => FightEvents.OnRequestToRespawn?.Invoke(),
    };

    bool wasWriting;

    /// <summary>The scene was opened by a developer, so nobody's coins depend on it.</summary>
    public static bool IsTrial { get; set; }

    static bool MayCommand => IsTrial || UIFightData.Kind == MatchKind.Practice;

    public void InvokeMethod()
    {
        var words = reflectionText.Text.Split(':', StringSplitOptions.TrimEntries);
        if (own.TryGetValue(words[0], out var order))
        {
            if (MayCommand) order();
            CollapseText.Text = UITexts.Say(MayCommand ? $"Tool_Asked|{words[0]}" : "Tool_OnlyPractice");
            return;
        }
        bool castsSkill = words[0].Equals("CastSkill", StringComparison.OrdinalIgnoreCase);
        bool isNamed = castsSkill || words[0].Equals("GenProp", StringComparison.OrdinalIgnoreCase);
        if (isNamed && words.Length == 1) return; // not finished yet
        CollapseText.Text = UITexts.Say(Order(castsSkill, isNamed ? words[1] : words[0]));
    }

    /// <summary>Past the filter and in either view: it was asked for.</summary>
    public void ShowPropList()
    {
        ClearAllLogs();
        var list = new StringBuilder();
        foreach (var line in PropStaticData.PropList.Chunk(PropsInALine))
            list.AppendJoin("   ", line.Select(prop => $"{prop.ID,-IdWidth}{NameOf(prop.propName)}")).Append('\n');
        Shown.Add(new(list.ToString(), "", LogLevel.Log));
        TurnTo(1);
    }

    /// <summary>Does it, and returns what to say.</summary>
    static string Order(bool castsSkill, string number)
    {
        if (!int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out int id)) return $"Tool_NoNumber|{number}";
        if (!MayCommand) return "Tool_OnlyPractice";
        if (castsSkill ? SkillStaticData.S_GetSkillData(id) is null : PropStaticData.GetProp(id) is null) return $"Tool_Unknown|{id}";
        if ((castsSkill ? GameEvents.onRequestServerCastSkill : GameEvents.onRequestServerGenerateProp) is not { } request) return "Tool_NoMatch";
        request(id);
        return $"Tool_Asked|{id}";
    }

    /// <summary>Names what begins with the letters so far, or contains them.</summary>
    void Offer(string written)
    {
        bool castsSkill = written.StartsWith("CastSkill", StringComparison.OrdinalIgnoreCase);
        var letters = written[(written.IndexOf(':') + 1)..].Trim();
        var (names, values) = castsSkill ? (CastSkillDebugger.Instance.m_SkillNames, CastSkillDebugger.Instance.m_SkillValues)
            : (SpawnPropDebugger.Instance.m_PropNames, SpawnPropDebugger.Instance.m_PropValues);
        var offers = values.Zip(names, (id, name) => $"{id} {name}").Where(offer => offer.Contains(letters, StringComparison.OrdinalIgnoreCase));
        offerText.Text = letters == "" ? "" : string.Join("     ", offers.Take(MostOffers));
    }

    /// <summary>Enter runs the command and lets the developer write the next one. The key that opens the console is no part of it.</summary>
    void ServeCommandField()
    {
        if (reflectionText.Text.Contains('\\')) reflectionText.SetSilently(reflectionText.Text.Replace("\\", ""));
        if (wasWriting && (Devices.WasPressed(Key.Enter) || Devices.WasPressed(Key.PadEnter)))
        {
            InvokeMethod();
            reflectionText.Activate();
        }
        wasWriting = reflectionText.IsEditing;
    }

    internal static string NameOf(string key) => LanguageStaticData.GetInformationByCode(key);
}
