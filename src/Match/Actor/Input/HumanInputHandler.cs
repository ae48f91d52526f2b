using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;

namespace Knockabout.Match.Actor;

/// <summary>Where all controls of a player end: screen, keyboard and gamepad. They move the character here, or where the match is played.</summary>
public sealed partial class HumanInputHandler : Component
{
    const int TicksBetweenSameWays = 5;

    readonly NetworkInputBuffer heldStick = new(TicksBetweenSameWays, InputCommands.CmdServerInputMove);
    readonly KeyboardInput keyboard;

    /// <summary>Pressed before a lesson allows it: whoever still holds it then doesn't have to press again.</summary>
    readonly HashSet<FightButton> early = [];
    HumanController? _humanController;
    bool canSteer = true;

    /// <summary>
    /// What the host has heard of the stick; of a new body nothing yet, so that it hears of a stick at rest, too. It may have given this
    /// one the last step of the body before, which would run on for ever.
    /// </summary>
    byte? toldWay;

    public HumanInputHandler() => keyboard = new KeyboardInput(this);

    /// <summary>Where the stick on the screen points. Keys and gamepad come first.</summary>
    public byte ScreenStick { get; set; }

    public void InitializeInput(HumanController humanActor)
    {
        _humanController = humanActor;
        Owner.GetOrAdd<AimMark>();
        FightEvents.OnHumanInputHandlerInitialized?.Invoke(this);
    }

    public void OnGeneralBtnEvent(FightButton button, ButtonEvent what)
    {
        if (!Takes(TapeAct.Button, (int)button, (int)what)) return;
        if (!_humanController.Exists()) return;
        if (what == ButtonEvent.Up) early.Remove(button);
        if (!IsAllowed(button, what))
        {
            if (what == ButtonEvent.Down) early.Add(button);
            return;
        }
        Hold(button, what);
        Tell(_humanController, button, what);
    }

    static void Tell(HumanController puppet, FightButton button, ButtonEvent what)
    {
        if (UIFightData.IsLocalGameOrTutorial) HumanInputExtention.HumanAction(puppet, button, what);
        else InputCommands.CmdServerInputAction(button, what);
    }

    public void OnDirectionalUpdate(byte index)
    {
        if (!Takes(TapeAct.Walk, index) || !_humanController.Exists() || !MaySteer(ref index)) return;
        if (TutorialEvents.ModifyStickDirection?.Invoke(DirectionHelper.GetGroundDirection(index)) is { } corrected) index = DirectionHelper.GetIndex(new(corrected.X, corrected.Z));
        if (!UIFightData.IsLocalGameOrTutorial) TellWay(index);
        _humanController.Inputindex = index;
    }

    void TellWay(byte index)
    {
        if (index != toldWay) InputCommands.CmdServerInputMove(index);
        else if (index != 0) heldStick.PushMovementInputSnapShot(index);
        toldWay = index;
    }

    /// <summary>A lesson that takes the stick away stops the puppet once, and may walk it from then on.</summary>
    bool MaySteer(ref byte index)
    {
        bool couldSteer = canSteer;
        canSteer = TutorialEvents.CheckStickAvailability?.Invoke() != false;
        if (!canSteer) index = 0;
        return canSteer || couldSteer;
    }

    /// <summary>Where a prop or an aimed skill is to go.</summary>
    public void OnSetDirection(byte index)
    {
        if (!Takes(TapeAct.Aim, index) || !_humanController.Exists()) return;
        Aim = index;
        if (!UIFightData.IsLocalGameOrTutorial) InputCommands.CmdServerChangeDirection(index);
        if (!_humanController.IsAIEnabled()) _humanController._interactionSystem.propDirection = DirectionHelper.GetGroundDirection(index);
    }

    /// <summary>How far a prop is to fly, as a share of the longest throw.</summary>
    public void OnChangePropThrownDistance(float rate)
    {
        if (!Takes(TapeAct.Reach, rate) || !_humanController.Exists()) return;
        Reach = rate;
        if (!UIFightData.IsLocalGameOrTutorial) InputCommands.CmdServerChangePropThrownDistance(rate);
        _humanController._interactionSystem.propDirectionLengthNormalize = Math.Clamp(rate, 0, 1);
    }

    /// <summary>Shows a sticker over the puppet.</summary>
    public void OnPlayExpression(int sticker)
    {
        if (!_humanController.Exists()) return;
        if (UIFightData.IsLocalGameOrTutorial) _humanController.ShowSticker(sticker);
        else EffectEvents.onSendPlayEmoticonExpression?.Invoke(sticker);
    }

    protected override void OnUpdate()
    {
        if (!_humanController.Exists()) return;
        if (FightTape.Current is { } tape) tape.Update(ReadKeys);
        else ReadKeys();
        PressEarly();
        PullFarther();
    }

    void ReadKeys() => keyboard.UpdateInput(ScreenStick, PlayModeTest.Exists ? PlayModeTest.Instance.ClientPuppet : null);

    static bool IsAllowed(FightButton button, ButtonEvent what) => TutorialEvents.CheckBtnEventAvailability?.Invoke(button, what) != false;

    void PressEarly()
    {
        if (early.Count == 0) return;
        foreach (var button in early.Where(button => IsAllowed(button, ButtonEvent.Down)).ToList())
        {
            early.Remove(button);
            OnGeneralBtnEvent(button, ButtonEvent.Down);
        }
    }

    /// <summary>Where a recorded match is played again, only the recording may steer.</summary>
    static bool Takes(TapeAct act, double first = 0, double second = 0) => FightTape.Current?.Takes(act, first, second) ?? true;
}
