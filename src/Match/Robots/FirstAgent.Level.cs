using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>How good the robot is.</summary>
public sealed partial class FirstAgent
{
    const int Never = 99999, Always = 999, GrabsAmongFifty = 4, GrabsInAnger = 60, PickUps = 6, MostSparring = 42, Few = 4;

    /// <summary>
    /// By which the weakest robots are known, the weight by which they gape, and that by which they throw somebody the wrong way, against 12 for the right one:
    /// whoever just runs and punches has to beat them more often than not, and two friends who can't even do that now and then.
    /// </summary>
    const int Dullest = 5, GapesOfTheDullest = 6, StrayThrowsOfTheDullest = 30;

    /// <summary>Seconds in which robots grow as bold as they get, and in which they pay a person back.</summary>
    const float SecondsToWarmUp = 600, SecondsOfAnger = 10;

    /// <summary>Seconds in which nobody has to fall asleep, and in which robots then grow as bold as they get.</summary>
    const float FunnyFor = 15, SecondsToLosePatience = 15;

    /// <summary>How bold a side is that is outnumbered, or its last one, and two who are left alone; and the part of their boldness that the others show: or the first fall would decide.</summary>
    const float Cornered = 0.2f, InTheFinal = 0.7f, Lenient = 0.75f;

    /// <summary>How bold several are with the last rival: who watches knows how it will end.</summary>
    const float Finishing = 0.45f;

    /// <summary>How bold robots are with each other in first matches, in which everybody lives twice.</summary>
    const float AmongThemselves = 0.35f;

    /// <summary>Seconds after which whoever is caught is thrown off the map, by how many rivals are left: so one falls after the other. Two who are left alone don't spare each other.</summary>
    static readonly float[] grace = [79, 68, 42, 28, 22];

    /// <summary>How much of a blow robots mean at first, and in the end.</summary>
    const float Slap = 0.28f, Blow = 0.8f;

    /// <summary>The same of throws that stay on the map: else whoever is spared would soon have no life left.</summary>
    const float Toss = 0.1f;

    /// <summary>The part of that for whoever was struck down just now.</summary>
    const float Mercy = 0.25f;

    /// <summary>The part of throws that stay on the map as long as robots aren't bold at all. Above 1, so that slightly bold ones toss each time, too.</summary>
    const float MostTosses = 1.05f;

    /// <summary>Seconds in which no person is thrown off, but by the last rival: they came to play, and not to watch. Weak robots wait longer, by their respect.</summary>
    const float Welcome = 20, PatienceWithGuests = 13;

    /// <summary>The part of them that is left where one step more would do, as nobody understands it there, and the seconds in which it doesn't matter.</summary>
    const float MercyAtTheBrink = 0.9f, Introduction = 20;

    RobotLevel level = RobotLevel.Of(0);

    public float levelActionCD => level.ActionCD;
    public float levelBulletWaitTime => _humanControl.HoldsWeapon ? level.BulletWaitTime : 0;
    public int levelHeadbuttWeight => level.HeadbuttWeight;
    public int levelThrowFailWeight => level.ThrowFailWeight;

    /// <summary>How often weak robots throw somebody the wrong way. Not the last rival: that would only drag on.</summary>
    public int strayThrowWeight => !HasSeveralRivals ? 0 : level.ThrowFailWeight == Dullest ? StrayThrowsOfTheDullest : Math.Max(level.ThrowFailWeight - 1, 0);

    public float levelEscapeValue => Always;
    public int levelGroupWeight => 0;
    public int levelWanderBanWeight => Never;

    /// <summary>How often a robot gapes before a blow, against 3 times that it doesn't. A slap in the face wakes it up, unless it is one of the weakest.</summary>
    public int gapingWeight => IsAmongRobots ? 0 : level.ThrowFailWeight == Dullest ? GapesOfTheDullest : IsProvoked ? level.ThrowFailWeight - 1 : level.ThrowFailWeight;

    /// <summary>Tells how often a robot teases its rival in place of a blow, which counts for 10.</summary>
    public int sparringWeight => (int)(MostSparring * (1 - Boldness));

    /// <summary>Whether whoever is in its hands is thrown aside this time, and not off the map. The last one isn't spared twice in one sleep: that would be volleyball.</summary>
    public TreeStatus IsSparing()
    {
        if (fightingFor > SecondsOfGrace || _humanControl.HeldRival is not { } held) return TreeStatus.Failure;
        if (IsWelcome(held)) return TreeStatus.Success;
        if (IsDangerous(held)) return TreeStatus.Failure;
        bool wasSpared = !HasSeveralRivals && held.WasThrownWithin(OneSleep);
        return If(!wasSpared && Chance.Between(0, 1) < MostTosses * (1 - Calm) * (SeemsFoolish ? MercyAtTheBrink : 1));
    }

    /// <summary>A person whom nobody sends off the map yet, neither by a throw nor by a blow, nor by a bomb.</summary>
    bool IsWelcome(HumanController rival) => rival.GetAIStage() == 0 && fightingFor < WelcomeFor(rival);

    /// <summary>Whoever has thrown off somebody already has found into the match.</summary>
    float WelcomeFor(HumanController person) => person._humanActor.GetKillScore() > 0 ? Welcome : Math.Max(Welcome, PatienceWithGuests * level.Respect);

    /// <summary>A person who has thrown off somebody, but for first matches. Robots go for them and don't spare them any more: else whoever can fight would win every time.</summary>
    static bool IsDangerous(HumanController rival) => !UISinglePlayerData.IsForBeginner && rival.GetAIStage() == 0 && rival._humanActor.GetKillScore() > 0;

    /// <summary>To spare a robot at the brink while there are many rivals left, once the fight has begun. People are spared there, too: they want to play.</summary>
    bool SeemsFoolish => fightingFor > Introduction && Rivals.Count > 2 && _humanControl.HeldRival?.GetAIStage() > 0 && IsAtTheBrink;

    float SecondsOfGrace => IsFinal ? 0 : grace[Math.Clamp(Rivals.Count, 1, grace.Length) - 1];

    bool IsFinal => Players.Count == 2;
    bool HasSeveralRivals => Rivals.Count > 1;

    /// <summary>Who is held falls asleep, so beginners are only grabbed when they sleep already, and other people hardly ever; robots from the start, for something to see.</summary>
    public float grabWeight
    {
        get
        {
            if (TargetCharacter?.GetAIStage() == 0 && UISinglePlayerData.IsForBeginner) return 0;
            return IsProvoked ? GrabsInAnger : IsTargetARobot ? GrabsAmongFifty * level.Vigour : GrabsAmongFifty / 2 * Boldness;
        }
    }

    /// <summary>How often somebody who lies there awake is picked up, against ten other things that one may do then. The last one nearly always.</summary>
    public float pickUpWeight => IsTargetARobot && !WasSpared(TargetCharacter!) ? PickUps * level.Vigour * (HasSeveralRivals ? 1 : 4) : 0;

    /// <summary>In seconds. Nobody shall be swept off by a great skill before they have had a fight.</summary>
    public float fightingFor => (float)(Clock.Time - initTime);

    float Warmth => Math.Clamp(fightingFor / SecondsToWarmUp, 0, 1);

    /// <summary>Whom a person strikes doesn't wait any longer, and whoever is outnumbered has little to lose.</summary>
    float Boldness => IsProvoked ? 1 : Math.Max(Calm, Boredom);

    /// <summary>Slaps that lead to nothing are only funny for a while.</summary>
    float Boredom => Math.Clamp(((float)(Clock.Time - Math.Max(memory.SomebodySleptAt, initTime)) - FunnyFor) / SecondsToLosePatience, 0, 1);

    /// <summary>The same without a grudge.</summary>
    float Calm => IsAmongRobots ? AmongThemselves : Lead < 0 ? Math.Max(IsFinal ? InTheFinal : Cornered, Warmth) : Lead > 0 ? CalmInTheLead : Warmth;

    float CalmInTheLead => HasSeveralRivals ? Warmth * Lenient : Math.Max(Finishing, Warmth);

    /// <summary>
    /// How many more are left on the robot's side than on the other. Who fights alone has none until few are left, and the last of a side
    /// counts as nobody: they would spare each other for ever.
    /// </summary>
    int Lead
    {
        get
        {
            var (self, friends, rivals, hasSide) = (_humanControl._humanActor, 0, 0, false);
            foreach (var actor in HumanData.GetPlayers(_groupID))
            {
                bool isOnSide = actor != self && actor.IsTeammateOf(self);
                hasSide |= isOnSide;
                if (isOnSide && !actor._isDead) friends++;
                else if (actor != self && !actor._isDead) rivals++;
            }
            return !hasSide && rivals >= Few ? 0 : friends > 0 ? friends + 1 - rivals : -rivals;
        }
    }

    /// <summary>In first matches, which would last too long if robots spared each other, too.</summary>
    bool IsAmongRobots => UISinglePlayerData.IsForBeginner && IsTargetARobot;

    bool IsTargetARobot => TargetCharacter?.GetAIStage() > 0;

    /// <summary>By a person who strikes, or who only stands there.</summary>
    bool IsProvoked => TargetCharacter is { } rival && rival.GetAIStage() == 0
        && (IsIdle(rival) || _humanControl._humanActor.WasHitBy(rival.GetActorUID(), SecondsOfAnger));

    /// <summary>Whoever runs away plays, too, in their way.</summary>
    bool IsIdle(HumanController rival) => IsLonely(rival) && IsFleeing() != TreeStatus.Success;

    /// <summary>
    /// Blows of weak robots are too light to count. Whoever only stands there feels the first one all the same, and whoever is getting up
    /// hardly any: else nobody would come to their feet again.
    /// </summary>
    void ChooseForce()
    {
        _humanControl.SetAIDamageRatio(TargetCharacter is { } rival && IsIdle(rival) ? 1 : level.DamageRatio);
        float mercy = TargetCharacter is { } other && IsDown(other) ? Mercy : 1, vigour = IsTargetARobot ? level.Vigour : 1;
        _humanControl._humanActor.Earnest = (Slap + (Blow - Slap) * Boldness) * mercy * vigour;
    }

    /// <summary>Robots at the player's side are always good ones.</summary>
    void SetAILevelData(int aiStage)
    {
        bool isBest = aiStage < RobotLevel.FirstSpecial && (aiStage > RobotLevel.Best || _humanControl._humanActor.IsOnPlayersSide);
        characterID = (CharacterID)_humanControl.GetCharacterID();
        level = RobotLevel.Of(isBest ? RobotLevel.Best : aiStage);
        _humanControl.SetSkillAIRatio(_humanControl.GetInBombMatch() ? 0 : level.SkillRatio);
        _humanControl.SetAIDamageRatio(level.DamageRatio);
    }
}
