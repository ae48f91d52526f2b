using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Stands for a component that a template names and that no class is written for yet.</summary>
public sealed class UIUnwritten : Component;
