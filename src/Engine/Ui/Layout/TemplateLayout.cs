namespace Knockabout.Engine.Ui;

/// <summary>The parts of one template that stand elsewhere on other screens.</summary>
public sealed record TemplateLayout(string Template, List<ChildLayout> Children);
