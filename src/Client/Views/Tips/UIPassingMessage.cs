using System.Collections;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

/// <summary>A message that goes by itself. Shown again while it is there, it starts anew with the new words.</summary>
public abstract class UIPassingMessage : UIMessageBox
{
    protected const int UsualSeconds = 3;

    Routine? showing;

    /// <summary>Seconds.</summary>
    protected int duration { get; private set; }

    /// <summary>How long it stays when nobody says.</summary>
    protected virtual int Usual => UsualSeconds;

    public override void SetData(object? data) => duration = data is int seconds and >= 1 ? seconds : Usual;

    /// <summary>Also when it comes back after everything was hidden.</summary>
    public override void OnShow()
    {
        showing?.Stop();
        showing = StartRoutine(Pass());
    }

    /// <summary>What happens from the first moment to the last. The words and the time are there from the second tick on.</summary>
    protected abstract IEnumerator Pass();
}
