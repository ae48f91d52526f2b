namespace Knockabout.Match.Actor;

/// <summary>How a character can look besides its own self. The numbers travel to the players' devices.</summary>
public enum FxState : uint
{
    Normal = 0,
    Frozen = 1,
    HalfInvis = 2,
    Invis = 4,
    Fire = 8,
    Cold = 16,
    Petrified = 32,
    Blind = 64,
    FireProgress = 128,
}
