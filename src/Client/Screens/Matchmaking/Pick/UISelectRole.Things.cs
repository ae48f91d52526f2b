/*
 * Shows the skills of the puppet on the stage and the prop in the pocket, and settles whether that
 * prop comes along. ShowSkills fills both lines and starts a routine that explains them in turn,
 * until it is done or TellNoMore stops it. ShowProp draws the pocket from the player's data and
 * _propID, and is called again after each change to either. Against robots, TakeProp asks for the
 * prop and OnUseProp takes the answer, which also makes the player ready.
 */
using System.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Screens;

/// <summary>What the puppet brings along: its skills and a prop.</summary>
public sealed partial class UISelectRole
{
    public UIText roleName = null!;
    public SceneObject skillPanel = null!;
    public UIImage skillImage = null!;
    public UIText skillName = null!;
    public SceneObject skillInfo = null!;
    public UIText skillText = null!;
    public UIText skillKind = null!;
    public SceneObject smallSkillPanel = null!;
    public UIImage smallSkillImage = null!;
    public UIText smallSkillName = null!;
    public SceneObject smallSkillInfo = null!;
    public UIText smallSkillText = null!;
    public SceneObject propIconButton = null!;
    public UIImage propIcon = null!;
    public SceneObject emptyIcon = null!;
    public UIText propNote = null!;
    public UIButton unequipButton = null!;

    /// <summary>For the longest text, with time to look.</summary>
    const float SecondsToTell = 6;

    SkillLine skill = null!, smallSkill = null!;
    /// <summary>
    /// The routine that explains the skills by itself; at most one should run, so TellNoMore comes
    /// before each new start.
    /// </summary>
    Routine? telling;

    public SceneObject GetPropButton() => propIconButton;

    protected override void OnCreate()
    {
        // The face is passed as a function, since the chosen one changes while the screen is open.
        okButton.Owner.Add<WayToChosen>(face => (face.way, face.chosen) = ((-1, 0), () => Chosen)); // there isn't much time
        skill = new(skillPanel, skillImage, skillName, skillInfo, skillText, TellNoMore);
        smallSkill = new(smallSkillPanel, smallSkillImage, smallSkillName, smallSkillInfo, smallSkillText, TellNoMore);
    }

    void HideSkills()
    {
        // Stops the routine first; left running, it would open an explanation over the hidden
        // lines.
        TellNoMore();
        skill.Hide();
        smallSkill.Hide();
    }

    void ShowSkills(Role role)
    {
        roleName.Text = UITexts.Say(role.roleName);
        skill.Show(role.skillID);
        bool isHalfFull = GameManagerDemo.BringsEnergy((GameManager.GameType)UIFightPrepareData.ViewFightType);
        skillKind.Text = UITexts.Say(isHalfFull ? "Select_GreatHalf" : "Select_Great");
        smallSkill.Show(role.smallSkillID);
        TellNoMore();
        telling = StartRoutine(TellBoth());
    }

    /// <summary>Newcomers don't point at them, and choose a puppet for its face. One after the other, as each covers the other's line.</summary>
    IEnumerator TellBoth()
    {
        yield return null; // a finger may come up with its own words, which lie over these
        foreach (var line in new[] { skill, smallSkill })
        {
            yield return Wait.Until(() => !IsGuided);
            line.Tell(true);
            // Counted from when the line opens, not from when the wait for the guide began: opened
            // at 100, it closes at 106. If the guide speaks up at 102 it closes then, and the next
            // line waits until the guide is silent.
            double end = Clock.RealTime + SecondsToTell;
            yield return Wait.Until(() => Clock.RealTime >= end || IsGuided);
            line.Tell(false);
        }
    }

    static bool IsGuided => UIViewManager.Instance.GetUIView(UINames.UINewbieGuide) is UINewbieGuide { IsTelling: true };

    /// <summary>
    /// Also runs when the player points at a skill, so the routine doesn't come back until
    /// ShowSkills starts it for another puppet.
    /// </summary>
    void TellNoMore()
    {
        FrameScheduler.Kill(telling);
        skill.Tell(false);
        smallSkill.Tell(false);
    }

    void ShowProp()
    {
        propIconButton.Active = RookieLevelSeqMapStaticData.CheckUnlockedColumnWithLevel(UIPlayerData.BaseData.GetAllBattleTimes(), LimitedFunctions.Prop, out _);
        // A prop already asked for goes first, so it stays in the picture even if it was the last
        // one and the pocket now counts 0.
        var prop = PropStaticData.GetProp(_propID ?? 0) ?? PropInPocket();
        (propIcon.Owner.Active, emptyIcon.Active, unequipButton.Owner.Active) = (prop is not null, prop is null, prop is not null);
        propNote.Text = UITexts.Say(NoteOnPocket(comesAlong: prop is not null));
        if (prop is not null) propIcon.Owner.GetOrAdd<UISpecialIcon>().SetPropIcon(prop.quality, UISpecialIcon.PropIcon(prop.propIcon));
    }

    static string NoteOnPocket(bool comesAlong)
    {
        // The order matters: an empty pocket is ruled out first, then a prop that comes along, so
        // the last line only has to tell given from forbidden. With 3 left the text is
        // Select_PropLeft|3.
        if (Held is not { count: > 0 and var count, prop: { } own }) return "Select_PropNote";
        if (comesAlong) return $"Select_PropLeft|{count}";
        return IsGiven(own) ? "Select_PropGiven" : $"Select_PropForbidden|{UITexts.Say(own.propName)}";
    }

    /// <summary>None where it has to stay behind, or when the last one is used up.</summary>
    internal static Prop? PropInPocket() => Held is { count: > 0, prop: { } own } && !IsGiven(own) && !ForbiddenProps().Contains(own.ID) ? own : null;

    /// <summary>Everybody gets one there, and one's own isn't needed.</summary>
    internal static bool IsGiven(Prop prop) => prop.IsGivenIn(UIFightPrepareData.FightType);

    /// <summary>
    /// Looked up at each use, so after binding or unbinding it is enough to call ShowProp.
    /// </summary>
    static UIPlayerProp Held => UIPlayerData.PropData.GetUIPlayerPropByIndex(UIPlayerData.BaseData.PropID);

    /// <summary>
    /// Depends on the map and on ViewFightType, while IsGiven goes by FightType. An unknown scene
    /// is looked up with an empty map name.
    /// </summary>
    internal static IEnumerable<int> ForbiddenProps()
    {
        var map = SceneStaticData.GetSceneByID(UIFightPrepareData.SceneID)?.mapID ?? "";
        return Util.ToNumbers(LevelPropSettingStaticData.GetLevelPropSetting(map, (int)UIFightPrepareData.ViewFightType)?.ForbidProp);
    }

    void OnClickProp() => UIMessageBoxProp.Show(_ => ShowProp());

    void OnClickUnequipProp() => Lobby.Ask<UnbindPropResponse>(this, new UnbindPropRequest(), _ => ShowProp(), rewards: Told.Not);

    /// <summary>Also without the prop the match begins.</summary>
    void OnUseProp(UsePropResponse answer)
    {
        // Applied before the look at the screen, so that the answer still counts when the match
        // has already begun.
        bool isPaid = Lobby.Apply(answer, Told.Not);
        if (!Owner.IsActive) return;
        // 0 and not null: null means not asked yet, and Start would ask for the prop a second
        // time.
        if (!isPaid) _propID = 0;
        ShowProp();
        // GetReady leaves this to the answer whenever a request went out; without it
        // StartWhenReady would wait until the time is up.
        OnReadyForGame(Me);
    }
}
