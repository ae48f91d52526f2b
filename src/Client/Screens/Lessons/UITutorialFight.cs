/*
 * Shows the coach's text, the praise and the clock during a lesson, and asks before the player
 * leaves it. Lesson events drive the texts, the praise and the pause button, but only while the
 * view is enabled. It also opens the view with the controls as soon as a puppet's input is ready.
 * OnUpdate lets Escape or Start stand in for the pause button.
 */
using System.Globalization;
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>What the coach says, one thing at a time, and the way out of a lesson.</summary>
public sealed class UITutorialFight : UIView
{
    public SceneObject pauseButton = null!;
    public SceneObject textInfoRoot = null!;
    public UIText textInfo = null!;
    public SceneObject textInfoBack = null!;
    public UIText _currentTime = null!;
    public SceneObject doneMark = null!;
    public SceneObject confetti = null!;

    /// <summary>The key that answers a question doesn't ask the next.</summary>
    bool hadDialog;

    static UIViewManager Views => UIViewManager.Instance;

    protected override void OnCreate() => (textInfo.Text, textInfoRoot.Active) = ("", false);

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    protected override void OnUpdate()
    {
        var time = Clock.Now.ToString("HH:mm", CultureInfo.InvariantCulture);
        // Written only when the minute changes, not at every update.
        if (_currentTime.Text != time) _currentTime.Text = time;
        bool isAsked = Devices.WasPressed(Key.Escape) || Devices.WasPressed(PadButton.Start);
        // While a step hides the pause button, the keys don't work either.
        if (isAsked && pauseButton.IsActive && !hadDialog) OnPauseBtnClicked();
        // Stored last, so the check above sees the state of the update before: a press that has
        // just closed a dialog is still held back.
        hadDialog = Views.HasDialog;
    }

    void Listen(bool isOn)
    {
        Hook(ref TutorialEvents.OnSetPauseBtnVisibility, OnSetPauseBtnVisibility, isOn);
        Hook(ref TutorialEvents.OnSetTextInfo, OnSetTextInfo, isOn);
        Hook(ref TutorialEvents.OnWellDone, Praise, isOn);
        Hook(ref UIEvents.OnHumanInputHandlerInitialized, OpenControls, isOn);
    }

    /// <summary>They belong to whichever puppet the player has now.</summary>
    static void OpenControls(HumanInputHandler input)
    {
        // The event can come again with another puppet, and the view that is already open is kept.
        if (!Views.IsViewOpen(UINames.UIFightHandlesForTutorial)) Views.OpenUI(UINames.UIFightHandlesForTutorial);
    }

    void OnSetPauseBtnVisibility(bool isVisible) => pauseButton.Active = isVisible;

    void OnSetTextInfo(string text)
    {
        textInfoRoot.Active = text is not "";
        bool isRepeated = text == textInfo.Text; // after one more throw that went wrong: it was seen
        // Still growing from the last time, so it is left alone instead of starting over.
        if (isRepeated && textInfoRoot.LocalScale.X < 1) return;
        textInfo.Text = text;
        Tween.KillAll(textInfoRoot);
        // New text grows from nothing, while a repeated one only gives a nudge from 0.85. The
        // comparison has to come before the text is replaced.
        textInfoRoot.LocalScale = isRepeated ? new Vector3(0.85f, 0.85f, 1) : new Vector3(0, 0, 1);
        textInfoRoot.ScaleTo(1, 0.5f).With(Easing.BackOut);
    }

    void Praise(bool isGreat)
    {
        // Once on, the confetti stays on: a lesser praise afterwards doesn't turn it off.
        confetti.Active |= isGreat;
        // The praise before has left the mark faded and inactive, so everything is set back before
        // it grows.
        var group = doneMark.GetOrAdd<CanvasGroup>();
        (doneMark.Active, doneMark.LocalScale, group.Alpha) = (true, new Vector3(0, 0, 1), 1);
        Tween.KillAll(doneMark);
        doneMark.ScaleTo(1, 0.35f).With(Easing.BackOut).Then(() => group.FadeTo(0, 0.8f).With(Easing.CubicIn).Then(() => doneMark.Active = false));
    }

    /// <summary>Nobody skips the first lesson. And whoever takes a breath and goes on doesn't begin anew.</summary>
    void OnPauseBtnClicked() => UIMessageBox.Warn(UICommonData.IsFirstTutorial ? "Tutorial_PauseTitleForForceTutorial" : "Tutorial_PauseTitle", null, () =>
    {
        // Enter takes a step as well as a part, so the lesson resumes at the step that the manager
        // names.
        if (UICommonData.IsFirstTutorial) LessonFlow.Enter(TutorialManager.Instance.GetTutorialRetryID());
        else LessonFlow.Leave();
    });
}
