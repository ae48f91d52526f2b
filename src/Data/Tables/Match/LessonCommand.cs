/*
 * Turns the order text of a lesson step into commands and checks them against a fixed list of
 * forms. Read cuts the text into a word and raw arguments without judging them; Fault then tells
 * whether a form matches, and Steps picks out the arguments that lead to other steps. Whole,
 * Number and Place convert on demand and throw on a bad or missing argument, so call them after
 * Fault has given null. The check looks into the Tutorial table and the assets, so both must be
 * ready by then.
 */
using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Tables;

/// <summary>One order in a step of a lesson, such as "CreateCounter,Jump,3".</summary>
public sealed record LessonCommand(string Word, string[] Arguments)
{
    /// <summary>The match events that a step can count, and the deeds that it can time.</summary>
    public static readonly string[] Events =
    [
        "Jump", "PunchHit", "HeadbuttHit", "GrabHit", "Lift", "Dead", "Unconsiouce", "PickUpProp", "BreakPowerBox", "UseItem", "SpinHammer",
        "ReleaseHammer", "EnergyFull", "CastSkill", "CastSmallSkill", "Throw", "GrabHitEnvironment", "CastBomb",
    ];

    /// <summary>
    /// A "deed" in the forms admits just these, case included:
    /// "CreateAccumulatedTimeCounter,Run,2.5" fits, with "run" it doesn't.
    /// </summary>
    public static readonly string[] Deeds = ["Run", "Duck", "HandStand"];

    /// <summary>Everything that a step can order. Small words say what stands in their place.</summary>
    static readonly string[] forms =
    [
        "AccumulatedTime whole", "AutoTime number", "CreateCounter event whole", "CreateAccumulatedTimeCounter deed number",
        "CreatePrefab template number number number", "CreatePrefab template number number number text", "DestroyPrefab text",
        "CreateNPC template number number number", "CreateNPC template Special PlayerFlank", "CreateNPC template Special BeyondBanana",
        "CreateCheckSafeArea",
        "CreateJointOnNPC", "RemoveJointOnNPC", "TransportNPCToCenter",
        "RemovePlayer player", "MovePlayer number number number number", "MoveNPC player ToBanana", "MoveNPC player HoldBomb",
        "SetPlayerUnconsiouce player", "SetKnockOutRecoverRate player number",
        "BtnEvent player Action1Up", "BtnEvent player Action3Up", "DisableBtnEvent whole whole", "EnableAllBtnEvent",
        "CheckCondition DelayedCheckNPCIsDead step step number", "CheckCondition TutorialEvent text step step step", "CheckCondition NPCIsInSafetyArea text step step",
        "CheckCondition HammerIsGone step",
        "MessageBox text text text text step step", "RegisterCastSkillCheckEvent", "ResumeBomb", "Cheer", "ExitTutorial",
    ];

    /// <summary>
    /// Lazy, so each enumeration cuts the text anew. Empty orders drop out, but spaces stay: in
    /// "Cheer; ResumeBomb" the second word starts with a space and matches no form.
    /// </summary>
    public static IEnumerable<LessonCommand> Read(string orders) =>
        orders.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(order => order.Split(',')).Select(words => new LessonCommand(words[0], words[1..]));

    /// <summary>What is wrong with it; nothing for one that can be carried out.</summary>
    public string? Fault
    {
        get
        {
            // Gathers the forms by word first, so that a wrong argument is answered with every
            // pattern this word allows.
            var known = forms.Where(form => form.Split(' ')[0] == Word).ToArray();
            return known.Length == 0 ? $"nobody can {Word}" : known.Any(Fits) ? null : $"{this} should be {string.Join(" or ", known)}";
        }
    }

    /// <summary>The steps to which it can lead.</summary>
    public IEnumerable<int> Steps => forms.FirstOrDefault(Fits) is { } form
        ? Arguments.Where((_, place) => form.Split(' ')[place + 1] == "step").Select(step => int.Parse(step, CultureInfo.InvariantCulture))
        : [];

    /// <summary>
    /// Places count from 0 after the word: in "CreateCounter,Jump,3" the 3 is Whole(1).
    /// </summary>
    public int Whole(int place) => int.Parse(Arguments[place], CultureInfo.InvariantCulture);

    public float Number(int place) => float.Parse(Arguments[place], CultureInfo.InvariantCulture);

    /// <summary>Three numbers from there on.</summary>
    public Vector3 Place(int from) => new(Number(from), Number(from + 1), Number(from + 2));

    public override string ToString() => string.Join(',', Arguments.Prepend(Word));

    bool Fits(string form)
    {
        var wanted = form.Split(' ');
        // The lengths are compared because Zip stops at the shorter side: without that,
        // "CreateCounter,Jump" would pass though its whole number is missing.
        return wanted[0] == Word && wanted.Length == Arguments.Length + 1 && Arguments.Zip(wanted.Skip(1)).All(pair => Is(pair.First, pair.Second));
    }

    /// <summary>
    /// A kind without a case here stands for itself, as Special does, so a new kind needs its own
    /// case or it is taken literally. IsFinite turns away "NaN" and "Infinity", which TryParse
    /// accepts.
    /// </summary>
    static bool Is(string argument, string kind) => kind switch
    {
        "whole" => int.TryParse(argument, CultureInfo.InvariantCulture, out _),
        "number" => float.TryParse(argument, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number),
        "step" => int.TryParse(argument, CultureInfo.InvariantCulture, out int id) && TutorialStaticData.GetTutorial(id) is not null,
        "event" => Events.Contains(argument),
        "deed" => Deeds.Contains(argument),
        "player" => argument is "1" or "2",
        "template" => Assets.Exists(argument),
        "text" => argument is not "",
        _ => argument == kind,
    };
}
