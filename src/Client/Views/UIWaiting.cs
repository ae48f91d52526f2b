namespace Knockabout.Client.Views;

/// <summary>The curtain while the game goes back to its start.</summary>
public sealed class UIWaiting : UIView;
