namespace Knockabout.Match.Presentation;

/// <summary>Through which every part of the game asks for a sound.</summary>
public static class SoundEvents
{
    public static Action<uint, string, string>? onServerPostSoundEvent;         // group, sound, player
    public static Action<string>? onClientReceiveSoundEvent;                    // sound that the match's server names
    public static Action<string>? onPostLocalSoundEvent;                        // sound
    public static Action<float, float, int, int>? onClientAdjustMusicSetting;   // sounds and music from 0 to 1, then their switches

    /// <summary>Clicks. The value's name is the sound's.</summary>
    public enum UISoundType
    {
        Play_UI_Click_Close,
        Play_UI_Click_Return,
        Play_UI_Click_OK,
        Play_UI_Click_Cancel,
        Play_UI_Click_Toggle,
        Play_UI_Click_Item,
        Play_UI_Click_Button,
    }

    /// <summary>What else screens play. The value's name is the sound's.</summary>
    public enum UISoundTypeEx
    {
        Play_UI_Loading,
        Stop_UI_Loading,
        Play_UI_Main,
        Stop_UI_Main,
        Play_UI_MatchCountdown,
        Play_UI_MatchConfirm,
        Play_UI_Team,
        Play_UI_TeamInvite,
        Play_UI_FightResult,
        Play_UI_Toast,
        Play_UI_GetAward,
        Play_UI_SuccessCost,
        Play_UI_Recharge,
        Play_UI_SuccessRecharge,
        Play_UI_treasure_gain,
        Play_UI_item_sold,
    }
}
