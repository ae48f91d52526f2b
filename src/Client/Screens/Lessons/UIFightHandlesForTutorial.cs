/*
 * Turns what a lesson's steps announce into the look of the controls: lit, explained, pale, hidden
 * or pointed at by a finger. OnCreate builds one table from key to control, and the handlers,
 * hooked while the view is enabled, check lists of such keys against it. Two things outlive the
 * event that set them, the lit keys and the button with two texts. OnUpdate reads both again, as
 * what they show also depends on what the player is doing just then.
 */
using System.Numerics;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>The controls of a lesson: a stick and the usual buttons, of which each step lights, explains, stills or hides some.</summary>
public sealed class UIFightHandlesForTutorial : FightControls
{
    const float Resting = 0.35f, PushOfFinger = 25;

    public JoyStickInputHandler _joyStickInput = null!;

    public SceneObject _mainActionBtnHighLight = null!;
    public SceneObject _jumpActionBtnHighLight = null!;
    public SceneObject _grabActionBtnHighLight = null!;
    public SceneObject _headButtActionBtnHighLight = null!;
    public SceneObject _itemSlot1BtnHighLight = null!;
    public SceneObject _stickHightLight = null!;
    public SceneObject _skillBtnHighLight = null!;
    public SceneObject _skillBtnHighLightOnlyWhenSkillBtnAvailable = null!;
    public SceneObject _smallSkillBtnHighLight = null!;

    public SceneObject _mainActionBtnHighLightInfoRoot = null!;
    public UIText _mainActionBtnHighLightInfoText = null!;
    public SceneObject _jumpActionBtnHighLightInfoRoot = null!;
    public UIText _jumpActionBtnHighLightInfoText = null!;
    public SceneObject _grabActionBtnHighLightInfoRoot = null!;
    public UIText _grabActionBtnHighLightInfoText = null!;
    public SceneObject _headButtActionBtnHighLightInfoRoot = null!;
    public UIText _headButtActionBtnHighLightInfoText = null!;
    public SceneObject _skillBtnHighLightInfoRoot = null!;
    public UIText _skillBtnHighLightInfoText = null!;
    public SceneObject _smallSkillBtnLightInfoRoot = null!;
    public UIText _smallSkillBtnHightLightInfoText = null!;

    public SceneObject fullScreenClickArea = null!;
    public SceneObject clickToContinueGO = null!;
    public SceneObject fingerGOOnScrollCircle = null!;
    public SceneObject fingerGOMoveAroundRoot = null!;
    public SceneObject fingerGOMoveAroundRootOnPropStick = null!;

    /// <summary>By the numbers that the lessons' table has for them.</summary>
    Dictionary<string, Control> controls = [];
    /// <summary>
    /// Replaced as a whole by each new list, and kept because OnUpdate and OnSetAvailableBtn ask
    /// later what was lit.
    /// </summary>
    HashSet<string> lit = [];
    /// <summary>
    /// Taken once, before a tween has moved the finger, so that each push starts from the same
    /// spot.
    /// </summary>
    Vector2 fingerHome;
    /// <summary>
    /// Null while no button has a second text. There is room for one: if two entries bring a second
    /// text, the later one wins.
    /// </summary>
    Handful? handful;

    /// <summary>
    /// Bubble and Words are missing for "4" and "6", which therefore can't be explained. Button is
    /// missing for "4", "6" and "7", which rest through their CanvasGroup.
    /// </summary>
    sealed record Control(SceneObject Whole, SceneObject Light, SceneObject? Bubble = null, UIText? Words = null, UIFightButton? Button = null);

    /// <summary>What a button does by whether somebody is in one's hands.</summary>
    sealed record Handful(UIText Words, string Full, string Empty)
    {
        /// <summary>Whoever was thrown is still on his way.</summary>
        const double Flight = 2.5;

        /// <summary>
        /// Counts from the moment the step explains the button, so the text for full hands shows
        /// for the first 2.5 seconds even if the hands are empty.
        /// </summary>
        double lastFull = Clock.Time;

        public void Show(bool isFull)
        {
            // Renewed at each call while the hands are full. If they were last full at 10.0, Full
            // stays until 12.5 and Empty follows.
            if (isFull) lastFull = Clock.Time;
            Words.Text = UITexts.Say(Clock.Time < lastFull + Flight ? Full : Empty);
        }
    }

    protected override void OnCreate()
    {
        fingerHome = fingerGOOnScrollCircle.Get<RectTransform>()!.AnchoredPosition;
        // Whole is what gets pale or hidden. For "0" and "1" it is the button's parent, so
        // whatever else sits under that parent goes with it.
        controls = new()
        {
            ["0"] = new(_mainAction.Owner.Parent!, _mainActionBtnHighLight, _mainActionBtnHighLightInfoRoot, _mainActionBtnHighLightInfoText, _mainAction),
            ["1"] = new(_jumpAction.Owner.Parent!, _jumpActionBtnHighLight, _jumpActionBtnHighLightInfoRoot, _jumpActionBtnHighLightInfoText, _jumpAction),
            ["2"] = new(_grabAction.Owner, _grabActionBtnHighLight, _grabActionBtnHighLightInfoRoot, _grabActionBtnHighLightInfoText, _grabAction),
            ["3"] = new(_headButtAction.Owner, _headButtActionBtnHighLight, _headButtActionBtnHighLightInfoRoot, _headButtActionBtnHighLightInfoText, _headButtAction),
            ["4"] = new(_itemSlot1Btn, _itemSlot1BtnHighLight),
            ["6"] = new(_joyStickInput.Owner, _stickHightLight),
            ["7"] = new(_skillBtn, _skillBtnHighLight, _skillBtnHighLightInfoRoot, _skillBtnHighLightInfoText),
            ["8"] = new(_smallSkillAction.Owner, _smallSkillBtnHighLight, _smallSkillBtnLightInfoRoot, _smallSkillBtnHightLightInfoText, _smallSkillAction.Button),
        };
        // Both calls need the filled table, as they loop over it. An empty list puts out every
        // light and closes every bubble.
        OnSetHighLightBtn("");
        OnSetHighLightButtonInfo("");
        // fingerGOMoveAroundRoot isn't among them because OnUpdate sets it anew each time.
        foreach (var hidden in (SceneObject[])[fullScreenClickArea, clickToContinueGO, fingerGOOnScrollCircle, fingerGOMoveAroundRootOnPropStick]) hidden.Active = false;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Listen(true);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Listen(false);
    }

    /// <summary>Whoever steers, also by keys or gamepad, needn't be shown how.</summary>
    protected override void OnUpdate()
    {
        // Without a character the last condition holds too, so the help can show before there is a
        // puppet.
        bool needsHelp = lit.Contains("6") && _joyStickInput.CurrentDirection == 0 && LocalPlayer.Character is not { Inputindex: > 0 };
        // Overrides what OnSetHighLightBtn did to the same object, which is the light of "6".
        _stickHightLight.Active = needsHelp;
        // Gives way to the finger that pushes in one direction, so the two never show together.
        fingerGOMoveAroundRoot.Active = needsHelp && !fingerGOOnScrollCircle.Active;
        // No character counts as empty hands.
        handful?.Show(LocalPlayer.Character?.ContainStatus(BaseStatus.bsLifting) == true);
        // Passed on even when it is 0, or the input would keep the last direction after the stick
        // is let go.
        if (LocalPlayer.Input is { } input) input.ScreenStick = _joyStickInput.CurrentDirection;
    }

    /// <summary>
    /// One list for both directions, so that whatever is hooked on enabling is also unhooked on
    /// disabling. A new handler belongs here.
    /// </summary>
    void Listen(bool isOn)
    {
        Hook(ref TutorialEvents.OnSetHighLightBtn, OnSetHighLightBtn, isOn);
        Hook(ref TutorialEvents.OnSetAvailableBtn, OnSetAvailableBtn, isOn);
        Hook(ref TutorialEvents.OnSetHiddenBtn, OnSetHiddenBtn, isOn);
        Hook(ref TutorialEvents.OnSetHighLightButtonInfo, OnSetHighLightButtonInfo, isOn);
        Hook(ref TutorialEvents.OnShowFullScreenClickArea, OnShowFullScreenClickArea, isOn);
        Hook(ref TutorialEvents.OnShowClickToContinue, OnShowClickToContinue, isOn);
        Hook(ref TutorialEvents.OnSetFingerGOTween, OnSetFingerGOTween, isOn);
        Hook(ref TutorialEvents.OnSetPropStickHighLight, SetPropStickHighLight, isOn);
    }

    void OnSetHighLightBtn(string inputString)
    {
        // "0,6" lights the main button and the stick and puts out the rest. A key that isn't in
        // the table changes nothing.
        lit = Read(inputString);
        foreach (var (key, control) in controls) control.Light.Active = lit.Contains(key);
        // Goes out with each new list, and only OnSetAvailableBtn lights it. A step that wants it
        // must therefore light "7" first and make it available afterwards.
        _skillBtnHighLightOnlyWhenSkillBtnAvailable.Active = false;
    }

    /// <summary>What a step doesn't need rests: paler, and deaf.</summary>
    void OnSetAvailableBtn(string inputString)
    {
        // The list names all that works from now on, not just changes: an empty one lets every
        // control rest.
        var available = Read(inputString);
        foreach (var (key, control) in controls)
        {
            bool isOn = available.Contains(key);
            control.Button?.ChangeButtonState(isOn ? ButtonState.Enable : ButtonState.Disable, 0);
            // Added to a control the first time it is needed, then reused.
            var group = control.Whole.GetOrAdd<CanvasGroup>();
            (group.interactable, group.blocksPointers, group.Alpha) = (isOn, isOn, isOn ? 1 : Resting);
        }
        // The stick has no Button in the table, so it is told separately.
        _joyStickInput.SetInteractable(available.Contains("6"));
        _skillBtnHighLightOnlyWhenSkillBtnAvailable.Active = lit.Contains("7") && available.Contains("7");
    }

    void OnSetHiddenBtn(string inputString)
    {
        // Whatever the list doesn't name is shown again, so an empty list brings everything back.
        var hidden = Read(inputString);
        foreach (var (key, control) in controls) control.Whole.Active = !hidden.Contains(key);
    }

    /// <summary>Each button with its text, and a second one where it means something else to empty hands.</summary>
    void OnSetHighLightButtonInfo(string inputString)
    {
        // Must go first, or OnUpdate would go on writing an earlier step's words over the new
        // ones.
        handful = null;
        foreach (var control in controls.Values) control.Bubble?.Active = false;
        // An entry is key:text or key:text:textForEmptyHands. "2:A:B" explains the grab button
        // with A, and with B once the hands have been empty for a while.
        foreach (var entry in inputString.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            // An entry without a colon is logged and skipped, and the others still count. Keys
            // without a bubble, or not in the table, are passed over silently.
            if (entry.Split(':') is not [var key, var code, .. var forEmptyHands]) Log.Error($"Unexpected: {entry} explains no button");
            else if (controls.GetValueOrDefault(key) is { Bubble: { } bubble, Words: { } words })
            {
                (bubble.Active, words.Text) = (true, UITexts.Say(code));
                // Only exactly three parts get here. From the next OnUpdate on, the Handful writes
                // the text.
                if (forEmptyHands is [var other]) handful = new(words, code, other);
            }
        }
    }

    void OnShowFullScreenClickArea(bool toShow) => fullScreenClickArea.Active = toShow;

    void OnShowClickToContinue(bool toShow) => clickToContinueGO.Active = toShow;

    void OnFullScreenClickAreaClicked()
    {
        // A tap can come while no lesson is running, and then it does nothing.
        if (TutorialManager.Exists) TutorialManager.Instance.OnFullScreenClickAreaClicked();
    }

    /// <summary>A finger pushes the stick that way, again and again.</summary>
    void OnSetFingerGOTween(bool isShown, Vector2 way)
    {
        fingerGOOnScrollCircle.Active = isShown;
        // Stops the earlier push before the finger goes home, or the old tween would drag it away
        // again.
        Tween.KillAll(fingerGOOnScrollCircle);
        var finger = fingerGOOnScrollCircle.Get<RectTransform>()!;
        finger.AnchoredPosition = fingerHome;
        // With way (0, 1) the finger runs from home to 25 further along y, then jumps back and
        // starts over, as it doesn't yoyo.
        if (isShown) finger.MoveTo(fingerHome + way * PushOfFinger, 1).Repeat(yoyo: false);
    }

    void SetPropStickHighLight(bool isLit) => fingerGOMoveAroundRootOnPropStick.Active = isLit;

    HashSet<string> Read(string list)
    {
        // Empty entries and duplicates drop out, but spaces aren't trimmed, so " 6" matches
        // nothing. "-1" anywhere in the list stands for all keys of the table.
        var keys = list.Split(',', StringSplitOptions.RemoveEmptyEntries).ToHashSet();
        return keys.Contains("-1") ? [.. controls.Keys] : keys;
    }
}
