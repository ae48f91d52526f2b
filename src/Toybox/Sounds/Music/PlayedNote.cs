namespace Knockabout.Toybox.Sounds;

/// <summary>One note to be played: when and how long in seconds, how high in semitones, how hard from 0 to 1.</summary>
readonly record struct PlayedNote(Line Part, float Start, float Length, int Note, float Force);
