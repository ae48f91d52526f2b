namespace Knockabout.Match.Actor;

/// <summary>What floats over a character's head, where there is a screen.</summary>
public interface IPlayerHud
{
    void ShowPlayerHud(bool isShow);

    /// <summary>Shows the hit points for a moment.</summary>
    void SetSlider(float num);

    void PopUpDamage(float damage, bool isACriticalHit);

    /// <summary>Rank 0 wears the crown.</summary>
    void ResetCrown(int RankNum);
}
