/*
 * Shares a pool of 500 points among the lines of one group of attributes. groupType must be set
 * before Init, because line i gets the attribute groupType + i. A line asks AddPoint for points or
 * hands them back with MinusPoint, and must change its own count by the same number. Its call to
 * CalculateAndRefreshAttribute then comes back from the levelInput as SetDisplayText.
 */
using System.Globalization;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Actor.HumanActor;

namespace Knockabout.Client.Tools;

/// <summary>Attributes that share their points.</summary>
public sealed class CharacterLevelGroup : Component
{
    const int AllPoints = 500;

    public CharacterLevelSingleLine[] singleLines = [];
    public UIText restPointText = null!;

    /// <summary>The attribute of the first line.</summary>
    public PlayerAttributeLevel.PlayerAttributeType groupType;

    CharacterLevelInput levelInput = null!;
    int restPoint;

    public int RestPoint
    {
        get => restPoint;
        private set
        {
            restPoint = value;
            restPointText.Text = value.ToString(CultureInfo.InvariantCulture);
        }
    }

    public IEnumerable<int> Points => singleLines.Select(line => line.SpentPoint);

    public void Init(CharacterLevelInput inputLevelInput)
    {
        (levelInput, RestPoint) = (inputLevelInput, AllPoints);
        for (int i = 0; i < singleLines.Length; i++) singleLines[i].Init(this, (int)groupType + i);
    }

    /// <summary>Returns what was left to give.</summary>
    public int AddPoint(int requestPoint)
    {
        // With 20 left, a request for 50 is granted 20 and leaves 0.
        int granted = Math.Min(requestPoint, RestPoint);
        RestPoint -= granted;
        return granted;
    }

    public void MinusPoint(int point) => RestPoint += point;

    public void CalculateAndRefreshAttribute() => levelInput.CalculateAttribute();

    public void SetDisplayText(PlayerPhysicalModifier physical, PlayerPropModifier prop)
    {
        foreach (var line in singleLines)
        {
            line.SetDisplayText(physical, prop);
            // The pool is shared, so points spent on one line can switch off the plus button of
            // the others.
            line.plusGO.Active = RestPoint > 0;
        }
    }
}
