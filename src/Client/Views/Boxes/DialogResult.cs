namespace Knockabout.Client.Views;

/// <summary>What a dialog ended with.</summary>
public enum DialogResult { None, Confirm, Cancel, Close }

/// <summary>Which buttons a dialog shows: a bit for each <see cref="DialogResult"/>.</summary>
public enum MessageBoxButtons
{
    None = 0,
    Confirm = 1 << DialogResult.Confirm,
    ConfirmCancel = Confirm | 1 << DialogResult.Cancel,
    ConfirmCancelClose = ConfirmCancel | 1 << DialogResult.Close,
    ConfirmClose = Confirm | 1 << DialogResult.Close,
}
