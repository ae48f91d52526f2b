using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Tools;

/// <summary>The shortest script there is, through the same cage as all others.</summary>
public sealed class Helloworld : Component
{
    protected override void OnStart() => Owner.Add<ScriptBehaviour>(script => (script.luaScriptName, script.luaScript) = ("chunk", "print('hello world')")).Destroy();
}
