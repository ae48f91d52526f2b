using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Tools;

/// <summary>What the player's hands do: noted where they really play, and played where they only watch.</summary>
public sealed partial class FightTape
{
    static HumanInputHandler? Hands => HumanData.GetHumanController(HumanData.currentPlayerGroupID, HumanData.currentPlayerUID)?.Get<HumanInputHandler>();

    /// <summary>Asked before each of the player's commands. In a replay only those of the recording count.</summary>
    internal bool Takes(TapeAct act, double first = 0, double second = 0)
    {
        if (steps.Count == 0 || isFeeding) return true;
        if (head is not null) return false;
        if (act != TapeAct.Walk || way != (int)first) Write(act, first, second);
        if (act == TapeAct.Walk) way = (int)first;
        return true;
    }

    /// <summary>The player's turn in a tick. The keys are read here, or the recording in their place.</summary>
    internal void Update(Action readKeys)
    {
        if (head is null || steps.Count == 0) readKeys();
        else
        {
            UIFocus.MayPlay(); // keys don't press buttons on the screen meanwhile, either
            PlayLines(isTurn: true);
            Feed(() => Hands?.OnDirectionalUpdate((byte)way));
        }
        hasHadTurn = true;
    }

    /// <summary>What is due: in the player's turn, or between two ticks, all of the last one.</summary>
    void PlayLines(bool isTurn)
    {
        for (; next < lines.Length && (lines[next].Tick < tick || lines[next].Tick == tick && !(isTurn && lines[next].IsEarly)); next++)
        {
            var line = lines[next];
            Feed(() => Play(line));
        }
    }

    void Play(TapeLine line)
    {
        switch (line.Act)
        {
            case TapeAct.Walk: way = (int)line.First; break;
            case TapeAct.Button: Hands?.OnGeneralBtnEvent((FightButton)(int)line.First, (ButtonEvent)(int)line.Second); break;
            case TapeAct.Aim: Hands?.OnSetDirection((byte)line.First); break;
            case TapeAct.Reach: Hands?.OnChangePropThrownDistance((float)line.First); break;
            case TapeAct.CallOff: Hands?.CallOff(); break;
            default: Obey(line.Act, (int)line.First, (int)line.Second); break;
        }
    }

    void Feed(Action act)
    {
        isFeeding = true;
        act();
        isFeeding = false;
    }
}
