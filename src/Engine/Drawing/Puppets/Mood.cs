namespace Knockabout.Engine.Drawing;

/// <summary>The faces that every puppet can make.</summary>
public enum Mood { Normal, Laughing, Angry, Scared, Hit, Unconscious }
