namespace Knockabout.Toybox.Sounds;

/// <summary>One rendering of a recipe. Instruments are written at middle C and moved by Pitch; Force 1 is a full blow.</summary>
sealed record Take(Random Random, float Pitch = 1, float Force = 1, float Length = 0);
