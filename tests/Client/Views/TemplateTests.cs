using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Arenas;
using Knockabout.Toybox.Icons;
using Knockabout.Toybox.Props;

namespace Knockabout.Client.Tests.Views;

public sealed class TemplateTests : ScreenTest
{
    /// <summary>Builds all of them, as the game and as the browser of screens do, and lets none have a line in the log.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_template_loads_and_binds(bool withSamples)
    {
        ScenePictures.Register();
        UITemplates.ShowsSamples = withSamples;
        var faults = new List<string>();
        void Note(string line, bool isError)
        {
            if (isError) faults.Add(line);
        }
        Log.Written += Note;
        foreach (var name in UITemplates.Names.Order())
        {
            var screen = UITemplates.Create(name)!;
            faults.AddRange(screen.GetAllInChildren<UIGraphic>(includeInactive: true).Where(HasHole).Select(graphic => $"{name}: there is no picture {graphic.Picture}"));
            if (!withSamples && IsWhole(screen)) faults.AddRange(UIBindings.Faults(screen).Select(fault => $"{name}: {fault}"));
            Loop.Tick(); // the browser lets them live
            screen.Destroy();
        }
        Log.Written -= Note;
        UITemplates.ShowsSamples = false;
        Assert.Empty(faults);
    }

    /// <summary>A second Role.xml, for the profile, took the place of the shop's puppets, and nothing said so.</summary>
    [Fact]
    public void No_two_templates_have_one_name() =>
        Assert.Empty(Assets.Below("Screens").Where(path => Assets.Exists(path, ".xml")).GroupBy(UITemplates.Last).SelectMany(namesakes => namesakes.Skip(1)));

    /// <summary>Else a picture without a name would take the place of the one that the program fills in.</summary>
    [Fact]
    public void No_element_is_found_by_its_tag()
    {
        foreach (var name in UITemplates.Names)
        {
            var screen = UITemplates.Create(name)!;
            foreach (var tag in (string[])["column", "layer", "frame", "text", "image"]) Assert.True(screen.FindDeep(tag) is null, $"{name} has an element called {tag}");
            screen.Destroy();
            Loop.Tick();
        }
    }

    /// <summary>Its picture is drawn nowhere. Avatars name a puppet.</summary>
    static bool HasHole(UIGraphic graphic) => graphic.Picture.Split('/') switch
    {
        [""] or ["props", ""] => false,
        [var name] => graphic.Tag != "avatar" && IconBook.Find(name) is null,
        ["props", var name] => !Array.Exists(AllProps.All, prop => prop.Name == name || prop.Shot?.Name == name),
        _ => false,
    };

    /// <summary>A mere part calls methods of whatever it is put into.</summary>
    static bool IsWhole(SceneObject screen) => screen.Components.Any(component => component.GetType().Assembly == typeof(UIView).Assembly);

    /// <summary>Screens that are drawn but whose code comes later say so.</summary>
    [Fact]
    public void Every_name_of_the_registry_opens_or_says_why_not()
    {
        foreach (var name in UINames.All)
        {
            var view = UIViewManager.Instance.OpenUI(name);
            Assert.True(view is not null || UIViewManager.Instance.IsViewOpen(UINames.UIMessageBoxToast), name);
            UIViewManager.Instance.ClearUI();
            Loop.Tick();
        }
    }

    /// <summary>A key without a text is shown to players as it stands. Looks at all words in the program that begin like a key.</summary>
    [Fact]
    public void Every_text_that_the_code_asks_for_is_there()
    {
        var keys = LanguageStaticData.Instance.Data.Select(row => row.Code).ToHashSet();
        var areas = keys.Where(key => key.Contains('_')).Select(key => key.Split('_')[0]).ToHashSet();
        using var program = new PEReader(File.OpenRead(typeof(UIView).Assembly.Location));
        var words = program.GetMetadataReader();
        var missing = new List<string>();
        for (var next = words.GetNextHandle(default(UserStringHandle)); !next.IsNil; next = words.GetNextHandle(next))
        {
            string word = words.GetUserString(next).Split('|')[0];
            if (Regex.IsMatch(word, @"^[A-Z][A-Za-z0-9]*_\w*[A-Za-z0-9]$") && areas.Contains(word.Split('_')[0]) && !keys.Contains(word)) missing.Add(word);
        }
        Assert.Empty(missing);
    }

    [Fact]
    public void Tables_and_screens_say_the_same() =>
        Assert.All(LanguageStaticData.Instance.Data, row => Assert.True(row.English == UITexts.Say(row.Code), $"{row.Code} has changed: run make/Language.cs in content/"));
}
