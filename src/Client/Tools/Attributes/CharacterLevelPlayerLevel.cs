/*
 * Keeps a level between 0 and 10, changed by two buttons or by typing. All three ways end in Set,
 * which stores the level and then has the levelInput recalculate. The setter of PlayerLevel does
 * the clamping and brings buttons and field in line, so a typed 12 becomes 10.
 */
using System.Globalization;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tools;

/// <summary>The player's level, from 0 to 10.</summary>
public sealed class CharacterLevelPlayerLevel : Component
{
    const int MAX_PLAYER_LEVEL = 10;

    public SceneObject minusGO = null!;
    public SceneObject plusGO = null!;
    public UIInput playerLevelInput = null!;

    CharacterLevelInput levelInput = null!;
    int playerLevel;

    public int PlayerLevel
    {
        get => playerLevel;
        set
        {
            playerLevel = Math.Clamp(value, 0, MAX_PLAYER_LEVEL);
            (minusGO.Active, plusGO.Active) = (playerLevel > 0, playerLevel < MAX_PLAYER_LEVEL);
            playerLevelInput.SetSilently(playerLevel.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>
    /// Assigns the property instead of calling Set: the groups are initialised later, and
    /// CharacterLevelInput.OnStart calculates once they are.
    /// </summary>
    public void Init(CharacterLevelInput levelInput)
    {
        (this.levelInput, PlayerLevel) = (levelInput, 0);
        playerLevelInput.Ended += OnEndEdit;
    }

    public int GetValue() => PlayerLevel;

    public void OnAddButttonClicked() => Set(PlayerLevel + 1);

    public void OnMinusButtonClicked() => Set(PlayerLevel - 1);

    public void OnEndEdit(string newString)
    {
        if (int.TryParse(newString, CultureInfo.InvariantCulture, out int level)) Set(level);
        else
        {
            Log.Error("Convert Exception " + newString);
            // Setting the old level again replaces the unreadable text in the field.
            Set(PlayerLevel);
        }
    }

    void Set(int level)
    {
        PlayerLevel = level;
        levelInput.CalculateAttribute();
    }
}
