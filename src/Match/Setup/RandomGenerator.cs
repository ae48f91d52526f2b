namespace Knockabout.Match.Setup;

/// <summary>What numbers are drawn for. Each has a table of its own, so that none takes from another.</summary>
enum RandomGeneratorType { Prop = 1, Battle = 2 }

/// <summary>
/// Chance for what is only seen or heard in a match, such as robots' stickers: it takes nothing from <see cref="Chance"/>,
/// so the fight goes on as it would have without.
/// </summary>
static class RandomGenerator
{
    static Dictionary<RandomGeneratorType, SingleRandomGenerator> randomListDic = Draw(new Random());

    /// <summary>A match that is played again shows the same.</summary>
    public static void Seed(int seed) => randomListDic = Draw(new Random(seed));

    /// <summary>From 0 up to the number before this.</summary>
    public static int Next(RandomGeneratorType type, int maxValue) => randomListDic[type].Next(maxValue);

    public static T Pick<T>(RandomGeneratorType type, IReadOnlyList<T> things) => things[Next(type, things.Count)];

    static Dictionary<RandomGeneratorType, SingleRandomGenerator> Draw(Random source) =>
        Enum.GetValues<RandomGeneratorType>().ToDictionary(type => type, _ => new SingleRandomGenerator(source.Next(100)));

    /// <summary>A hundred numbers, drawn beforehand and handed out in turn.</summary>
    sealed class SingleRandomGenerator
    {
        readonly int[] resultList = new int[100];
        int index;

        public SingleRandomGenerator(int seed)
        {
            var source = new Random(seed);
            for (int i = 0; i < resultList.Length; i++) resultList[i] = source.Next();
        }

        public int Next(int maxValue)
        {
            int number = resultList[index];
            index = (index + 1) % resultList.Length;
            return (int)((long)number * maxValue >> 31);
        }
    }
}
