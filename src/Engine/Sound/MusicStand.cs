namespace Knockabout.Engine.Sound;

/// <summary>Lets one piece of music play at a time. The next one enters at the end of a bar, or after the jingle that is being played.</summary>
sealed class MusicStand
{
    const float Change = .3f;

    /// <summary>Out of silence a piece begins a moment late: a fanfare may be on its way, and comes first.</summary>
    const float Breath = .6f;

    Playing? piece, next, jingle;

    /// <summary>Puts a piece up. Null where it plays already.</summary>
    public Playing? Ask(Cue cue)
    {
        if (cue.Recording.Kind == RecordingKind.Jingle)
        {
            jingle?.End(Change);
            return jingle = new Playing(cue, null);
        }
        bool plays = piece?.Recording == cue.Recording && piece.IsEnding == false;
        if (next?.Recording == cue.Recording || (plays && next is null)) return null;
        next?.End(Change);
        next = plays ? null : new Playing(cue, null);
        return next;
    }

    public void Stop(Recording recording)
    {
        foreach (var playing in new[] { piece, next, jingle })
            if (playing?.Recording == recording) playing.End(Change);
    }

    public bool Needs(Recording recording) => piece?.Recording == recording || next?.Recording == recording;

    /// <summary>Before each stretch of sound: who is ready enters. Gives a piece that starts over after a jingle.</summary>
    public Playing? Turn()
    {
        if (piece is { IsOver: true } or { IsEnding: true }) piece = null;
        if (next is { IsOver: true }) next = null;
        if (jingle is { IsOver: true }) jingle = null;

        Playing? again = null;
        if (jingle is { IsReady: true, HasBegun: false })
        {
            jingle.Begin();
            piece?.End(Change);
            if (piece is not null) next ??= again = new Playing(piece.Cue, null);
            piece = null;
        }
        bool isSilent = piece is null && jingle is null;
        if (next is { IsReady: true } && (!isSilent || next.SecondsWaited >= Breath) && jingle is null or { HasBegun: true }) Enter(next!);
        return again;
    }

    void Enter(Playing entering)
    {
        int after = jingle?.UntilLastBar ?? piece?.UntilBar ?? 0;
        entering.Begin(after);
        piece?.End(Change, after);
        (piece, next) = (entering, null);
    }
}
