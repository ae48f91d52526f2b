/*
 * Parses small behaviour trees from XML and runs them on a Parrot, one step a tick. TreeReader
 * matches elements with methods, and attributes with parameters or properties, by their names, so
 * renaming a member of Parrot breaks the trees below. The text said and the last status show which
 * steps were taken. Faulty trees must already fail in Parse, and the robots' real tree must pass
 * it.
 */
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Robots;

namespace Knockabout.Match.Tests.Robots;

public class TreeTests : FreshGame
{
    /// <summary>Says what it is told to, and counts.</summary>
    public sealed class Parrot
    {
        public string Said = "";

        public int count { get; set; }
        /// <summary>
        /// Has no setter, so the tree that sets pause to 1 and then asks for 100 shows that the
        /// value stays.
        /// </summary>
        public float pause => 100;
        public DayOfWeek day { get; set; } = DayOfWeek.Monday;

        public TreeStatus Say(string word)
        {
            Said += word;
            return TreeStatus.Success;
        }

        public TreeStatus Fail() => TreeStatus.Failure;

        /// <summary>
        /// Succeeds on each call whose number is a multiple of steps: with 3, two calls are Running
        /// and the third succeeds. The count carries over between runs.
        /// </summary>
        public TreeStatus Busy(int steps) => ++count % steps == 0 ? TreeStatus.Success : TreeStatus.Running;
    }

    /// <summary>
    /// A running sequence goes on where it stopped: 'a' is said once although Busy takes three
    /// runs.
    /// </summary>
    [Theory]
    [InlineData("<sequence><Say word='a'/><Fail/><Say word='b'/></sequence>", 1, "a", TreeStatus.Failure)]
    [InlineData("<selector><Fail/><Say word='a'/><Say word='b'/></selector>", 1, "a", TreeStatus.Success)]
    [InlineData("<sequence><Say word='a'/><Busy steps='3'/><Say word='b'/></sequence>", 2, "a", TreeStatus.Running)]
    [InlineData("<sequence><Say word='a'/><Busy steps='3'/><Say word='b'/></sequence>", 3, "ab", TreeStatus.Success)]
    [InlineData("<loop><Say word='a'/><Fail/></loop>", 3, "aaa", TreeStatus.Running)]
    [InlineData("<parallel><sequence><Say word='a'/><wait ms='1000'/></sequence><Busy steps='2'/></parallel>", 2, "a", TreeStatus.Success)]
    [InlineData("<sequence><if day='Monday' count='below 1'/><Say word='a'/><if day='not Monday'/><Say word='b'/></sequence>", 1, "a", TreeStatus.Failure)]
    [InlineData("<sequence><set count='4' pause='1'/><if count='above 3' pause='100'/><Say word='a'/></sequence>", 1, "a", TreeStatus.Success)]
    [InlineData("<random><Say weight='0' word='a'/><Say weight='pause' word='b'/></random>", 3, "bbb", TreeStatus.Success)]
    [InlineData("<sequence><wait ms='pause'/><Say word='a'/></sequence>", 5, "", TreeStatus.Running)]
    [InlineData("<sequence><wait ms='pause'/><Say word='a'/></sequence>", 6, "a", TreeStatus.Success)]
    public void Steps_follow_their_tree(string tree, int steps, string said, TreeStatus expected)
    {
        var parrot = new Parrot();
        var root = TreeReader<Parrot>.Parse(tree);
        var status = TreeStatus.Invalid;
        for (int i = 0; i < steps; i++)
        {
            status = root.Run(parrot);
            // Lets the clock advance for wait: 100 ms are still Running at the fifth run and over
            // at the sixth.
            Loop.Tick();
        }
        Assert.Equal((said, expected), (parrot.Said, status));
    }

    /// <summary>
    /// Each tree has one slip, and the message must contain the very word to look for.
    /// </summary>
    [Theory]
    [InlineData("<Sing/>", "Sing")]
    [InlineData("<Say/>", "word")]
    [InlineData("<if mood='3'/>", "mood")]
    [InlineData("<if count='many'/>", "many")]
    [InlineData("<random><Fail weigth='3'/></random>", "weigth")]
    public void Slips_of_the_pen_are_named(string tree, string named)
    {
        var fault = Assert.ThrowsAny<Exception>(() => TreeReader<Parrot>.Parse(tree));
        Assert.Contains(named, fault.Message, StringComparison.Ordinal);
    }

    /// <summary>
    /// Binds the tree to FirstAgent itself, so a method renamed there but not in the tree fails
    /// here.
    /// </summary>
    [Fact]
    public void The_robots_tree_can_be_read() => Assert.NotNull(TreeReader<FirstAgent>.Parse(Assets.Text("Ai/NavTestBT", ".xml")!)); // a slip of the pen is told by the exception
}
