/*
 * Fills two parallel arrays from PropStaticData.PropList when it is created, so that one index
 * gives both a prop's name, as EasyDebugConsole.NameOf returns it, and its ID.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>The props that the console offers.</summary>
public sealed class SpawnPropDebugger : QGSingleton<SpawnPropDebugger>
{
    public int m_CurSelectedPropIndex;
    public string[] m_PropNames = [];
    public int[] m_PropValues = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        m_PropNames = [.. PropStaticData.PropList.Select(prop => EasyDebugConsole.NameOf(prop.propName))];
        m_PropValues = [.. PropStaticData.PropList.Select(prop => prop.ID)];
    }
}
