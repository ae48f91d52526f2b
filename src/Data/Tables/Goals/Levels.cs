namespace Knockabout.Data.Tables;

/// <summary>Levels that each take some points.</summary>
static class Levels
{
    /// <summary>The last level that the points pay for, and what is left towards the next. Beyond the last, nothing is left.</summary>
    public static int Reached(IEnumerable<(int Level, int Cost)> levels, int points, out int left)
    {
        int reached = 0;
        left = points;
        foreach (var (level, cost) in levels)
        {
            if (left < cost) return reached;
            reached = level;
            left -= cost;
        }
        left = 0;
        return reached;
    }
}
