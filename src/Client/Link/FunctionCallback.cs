namespace Knockabout.Client.Link;

/// <summary>Gets every received message of the kind for which it is registered.</summary>
public delegate void FunctionCallback(object message);
