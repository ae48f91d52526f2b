/*
 * Checks what the Lua scripts of an arena can do, and that a bad one ends in a logged error
 * without slowing the game or harming other scripts. Run puts a script and the things it may use
 * into a room of the scene and turns the loop once, so that its hooks have been called when Run
 * returns. The results are read from where the things stand, and from the errors that Hear
 * collects out of the log between the constructor and Dispose.
 */
using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Tests.Arenas;

public sealed class ScriptTests : FreshGame
{
    readonly List<string> errors = [];

    /// <summary>
    /// Log.Written is static, so the handler has to come off in Dispose, or the log of later tests
    /// would still reach this instance.
    /// </summary>
    public ScriptTests() => Log.Written += Hear;

    public override void Dispose()
    {
        Log.Written -= Hear;
        base.Dispose();
    }

    [Fact]
    public void Hooks_are_called_at_their_moments_and_move_what_is_seen()
    {
        var duck = SceneTree.Create("Duck");
        var steps = SceneTree.Create("Steps");
        // Each hook appends its digit to n, and Steps shows the number as its x. 12345 thus proves
        // the order, and that none was left out or called twice: a second awake, for instance,
        // would begin with 11.
        Run("""
            local n = 0
            local function step(x) n = n * 10 + x; Steps.move(n, 0, 0) end
            function awake() step(1) end
            function onenable() step(2) end
            function start() step(3) end
            function update() Duck.move(1, 2, math.floor(2.5) + 1) end
            function ondisable() step(4) end
            function ondestroy() step(5) end
            """, duck, steps).Destroy();
        // Destroy alone isn't relied on to have called the last hooks; the tick gives them their
        // moment.
        Loop.Tick();
        Assert.Equal(new Vector3(1, 2, 3), duck.Position);
        Assert.Equal(12345, steps.Position.X);
        Assert.Empty(errors);
    }

    [Fact]
    public void Texts_and_comments_may_hold_dots()
    {
        var duck = SceneTree.Create("Duck");
        // The dots stand in a line comment, a long comment with its own number of equals signs, a
        // text with an escaped quote, one in single quotes and one in double brackets. Duck moves
        // only if none of them is taken for a list of arguments.
        Run("""
            -- Wait for it...
            --[==[ "and... ]==] print("one\"..." .. '"...' .. [[ ... ]])
            Duck.move(1, 0, 0)
            """, duck);
        Assert.Equal(1, duck.Position.X);
    }

    [Theory]
    [InlineData("print('\\'', ... , '')")]
    [InlineData("--[[ ]] print(...)")]
    [InlineData("print(\"--[[\", ...)")]
    public void Lists_of_any_length_are_refused(string script)
    {
        // Here the dots are real, but easily overlooked: after an escaped quote, after a comment
        // that has closed again, and after a text that only looks like the start of a comment.
        Run(script);
        Assert.Contains("'...'", Assert.Single(errors));
    }

    [Fact]
    public void Who_writes_a_text_that_is_too_long_reads_so()
    {
        Run($"print('{new string('x', 300)}')");
        Assert.Contains("200 letters", Assert.Single(errors));
    }

    [Fact]
    public void Scripts_see_no_variables_of_each_other()
    {
        var one = SceneTree.Create("One");
        // Tries a variable of its own and two changes to shared libraries. The second script must
        // find x empty, pi above 3 and a working string.len, which makes (1, 1, 2).
        Run("x = 5; math.pi = 3; string.len = nil");
        Run("function update() One.move(x == nil and 1 or 0, math.pi > 3 and 1 or 0, string.len('ab')) end", one);
        Assert.Equal(new Vector3(1, 1, 2), one.Position);
    }

    /// <summary>It was the time since each of them had started the game.</summary>
    [Fact]
    public void What_happens_by_the_clock_all_friends_see_at_the_same_moment()
    {
        SceneTree.Create("Arena").Add<ArenaStage>(stage => stage.arena = "Sky");
        var duck = SceneTree.Create("Duck");
        Run("function update() Duck.move(time(), 0, 0) end", duck);
        // The script has hardly run when the arena's clock is put to 50. Its time() must follow
        // the arena, and the tolerance leaves room for the tick in between.
        ArenaStage.Current!.SetTime(50);
        Loop.Tick();
        Assert.Equal(50, duck.Position.X, 0.1f);
    }

    /// <summary>Each way out of the cage ends in one line of the log, soon, and the game goes on.</summary>
    [Theory]
    [InlineData("while true do end")]
    [InlineData("while true do pcall(function() while true do end end) end")]
    [InlineData("local s = 'x' while true do s = s .. s end")]
    [InlineData("local t = {} while true do t[#t + 1] = {} end")]
    [InlineData("local s = ('x'):rep(1e9)")]
    [InlineData("local s = ('a'):rep(200):find(('a*'):rep(50) .. 'b')")]
    [InlineData("local f = function() f() end return io.open('/etc/passwd')")]
    [InlineData("os.exit()")]
    [InlineData("luanet.load_assembly('mscorlib')")]
    [InlineData("self:GetType()")]
    [InlineData("load('x')()")]
    [InlineData("debug.sethook()")]
    [InlineData("setmetatable({}, { __gc = function() while true do end end })")]
    [InlineData("coroutine.wrap(function() while true do end end)()")]
    [InlineData("require('../../../etc/passwd')")]
    [InlineData("local function f() return f() + 1 end f()")]
    [InlineData("(''):rep(math.maxinteger)")]
    [InlineData("CombineStrings('{0}', ('{1}'):rep(60), ('{2}'):rep(60), ('x'):rep(200)) while true do end")]
    [InlineData("local t = {} for i = 1, 1000 do t[i] = '' end while true do table.concat(t) table.sort(t) end")]
    [InlineData("local s = ('0'):rep(200) while true do tonumber(s) end")]
    [InlineData("local s = ('0'):rep(200) while true do s = s + 1 end")]
    [InlineData("local s = ('0'):rep(200) while true do local x = s | 1 end")]
    [InlineData("local t = {} for i = 1, 20000 do t[i] = i end")]
    [InlineData("local s = ('x'):rep(190) while true do s:upper() end")]
    [InlineData("local s = ('x'):rep(190) while true do s:reverse() end")]
    [InlineData("local s = ('x'):rep(190) while true do s:byte(1, -1) end")]
    [InlineData("local s = ('x'):rep(190) while true do string.format('%q', s) end")]
    [InlineData("local s = ('x'):rep(190) while true do string.format('%s', s) end")]
    [InlineData("while true do string.format('%99.99f', 1e308) end")]
    [InlineData("local s = ('x'):rep(190) local t, i = {}, 0 while true do i = i + 1 t[s .. i % 100] = i end")]
    [InlineData("local s, t = ('x'):rep(190), {} for i = 1, 5000 do t[s .. i] = nil end")]
    [InlineData("local s = ('0'):rep(200) while true do math.random(s, s) end")]
    [InlineData("local s = ('0'):rep(200) while true do for i = 1, s do end end")]
    [InlineData("local function f(...) while true do math.max(...) end end f(table.unpack({}, 1, 1500))")]
    [InlineData("while true do table.unpack({}, 1, 3000) end")]
    [InlineData("local t = {} for i = 1, 4000 do t[i] = i end for i = 1, 4000 do t[i] = nil end while true do next(t) end")]
    [InlineData("while true do self.play('dust') end")]
    [InlineData("while true do print('I') end")]
    public void Nothing_leads_out_of_the_cage(string attempt)
    {
        double start = OwnTime.Milliseconds;
        // The attempt stands in update, so it could come again in each of the 50 ticks below. A
        // single error in the end means that the script is not left to fail anew every tick.
        Run($"function update() {attempt} end");
        Loop.Run(1);
        Assert.Single(errors);
        // The bound covers the whole second of play, loading included, so an attempt has to be
        // stopped early and not merely at some time.
        Assert.InRange(OwnTime.Milliseconds - start, 0, 1000);
    }

    [Fact]
    public void Scripts_that_hoard_or_wake_themselves_harm_only_themselves()
    {
        var duck = SceneTree.Create("Duck");
        Run("hoard = {} function update() while true do hoard[#hoard + 1] = {} end end");
        Run("function onenable() self.show(false) self.show(true) end");
        // The third script is the honest one. It has 101 things to reach and builds a text of 150
        // letters, under the limit of 200, and must still get its turn beside one that fills its
        // memory and one that switches itself off and on from its own hook.
        Run("function update() Duck.move(string.len(CombineStrings('{0}', ('x'):rep(150))), 0, 0) end", [duck, .. Enumerable.Range(0, 100).Select(i => SceneTree.Create($"Thing{i}"))]);
        Loop.Run(1);
        Assert.Equal(150, duck.Position.X);
    }

    /// <summary>A pack brings texts, too, and one of a few megabytes was read for minutes in a single tick.</summary>
    [Fact]
    public void A_long_text_of_a_pack_holds_no_script_up()
    {
        var pack = Directory.CreateTempSubdirectory("pack").FullName;
        // 1 << 18 times three letters is about 786,000, and no argument is given for any of the
        // places marked {9}. Reading such a text has to count against the script, since the loop
        // around it never ends by itself.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory($"{pack}/Texts").FullName, "long.tsv"), $"Test_Long\t{string.Concat(Enumerable.Repeat("{9}", 1 << 18))}\tx\n");
        Assets.Lay(new FolderLayer([pack]));
        double start = OwnTime.Milliseconds;
        Run("while true do CombineStrings('Test_Long') end");
        // The pack is taken out of the assets before its folder is deleted, so nothing looks for
        // files that are gone.
        Assets.Lay(null);
        Directory.Delete(pack, recursive: true);
        Assert.InRange(OwnTime.Milliseconds - start, 0, 3000);
    }

    [Fact]
    public void Wasteful_scripts_take_no_steps_from_those_of_the_next_arena()
    {
        double start = OwnTime.Milliseconds;
        // Each text has 190 letters and is allowed, so only the endless loop can stop the script.
        // 200 of them within 3 seconds leaves 15 milliseconds for each.
        for (int i = 0; i < 200; i++) Run("local s = ('x'):rep(95) while true do local x = s .. s end");
        Assert.InRange(OwnTime.Milliseconds - start, 0, 3000);
        // Clearing the scene stands for the change of arena. The script after it needs 50000
        // rounds and must be granted them all, whatever the 200 before it used up.
        SceneTree.Clear();
        errors.Clear();
        var duck = SceneTree.Create("Duck");
        Run("local sum = 0 for i = 1, 50000 do sum = sum + 1 end Duck.move(sum, 0, 0)", duck);
        Assert.Empty(errors);
        Assert.Equal(50000, duck.Position.X);
    }

    [Fact]
    public void What_is_solid_stays_where_it_is()
    {
        var crate = SceneTree.Create("Crate");
        crate.Add<BoxCollider>();
        Run("Crate.move(1, 1, 1)", crate);
        Assert.Equal(Vector3.Zero, crate.Position);
        // The move is refused with an error and not just ignored, so whoever wrote the script can
        // find out why the crate stays.
        Assert.Single(errors);
    }

    SceneObject Run(string script, params SceneObject[] things)
    {
        var room = SceneTree.Create("Room");
        foreach (var thing in things) thing.SetParent(room, keepPlace: true);
        var life = room.AddChild("Life");
        // Script and names are set while the component is being added, before the tick that starts
        // it. The names are joined by spaces, so a thing's name must not contain one; the script
        // then uses it as a variable, as in Duck.move.
        life.Add<ScriptBehaviour>(host => (host.luaScript, host.injections) = (script, string.Join(' ', things.Select(thing => thing.Name))));
        Loop.Tick();
        return life;
    }

    void Hear(string line, bool isError)
    {
        // Other lines of the log are left out, so tests can count errors exactly.
        if (isError) errors.Add(line);
    }
}
