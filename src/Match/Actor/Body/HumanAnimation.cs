using System.Collections;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>What a character dances in a fight. The dance says where each part of the body should be, and forces turn it there.</summary>
public sealed class HumanAnimation(CharacterInteraction body)
{
    /// <summary>In a list of poses: the one in which the character always stands.</summary>
    public const string OwnStand = "own";

    const string UsualDance = "hooray", Stand = "Stand";

    readonly PoseMaker from = new(), shown = new();
    readonly Engine.Drawing.Pose goal = new();

    /// <summary>A move of the wardrobe, once.</summary>
    public IEnumerator DoDance(int actionID) =>
        Perform(Dance.Find(PersonalAnimationStaticData.GetPersonalAnimationData(actionID)?.animation ?? UsualDance), speed: 1, repeats: false);

    /// <summary>Waves to the others before the fight.</summary>
    public IEnumerator DoIntroduction() => Perform(Dance.Find("WaveHand"), speed: 1, repeats: false);

    /// <summary>What the match's end feels like: something else each time, and no two do it equally fast.</summary>
    public IEnumerator DoFinale(bool hasWon) => Perform(Chance.Pick(Dance.ForTheEnd(hasWon)), speed: Chance.Between(0.85f, 1.15f), repeats: false);

    /// <summary>What growing feels like.</summary>
    public IEnumerator DoEnlarge() => Perform(Dance.Find("Enlarge"), speed: 1, repeats: false);

    /// <summary>A dance over and over.</summary>
    public IEnumerator DoSkillAnimation(string animation, float speed) => Perform(Dance.Find(animation), speed, repeats: true);

    IEnumerator Perform(Dance? dance, float speed, bool repeats)
    {
        if (dance is null) yield break;
        float yaw = body.Yaw, turn = 0;
        do
            foreach (var step in dance.steps)
            {
                from.Blend(shown, shown, 0);
                var to = PoseBook.Find(step.pose is OwnStand ? Stand : step.pose);
                if (step.up > 0) body.Hop(step.up);
                for (float part = 0; part < 1; part += Clock.FrameTime * speed / step.seconds)
                {
                    shown.Blend(from, to, part).At(default, yaw + float.Lerp(turn, step.turn, part)).Fill(goal);
                    body.HoldPose(goal);
                    yield return null;
                }
                turn = step.turn % 360;
            }
        while (repeats);
    }
}
