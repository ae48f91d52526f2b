/*
 * Lists the skills of the table once, on creation, as two arrays in the same order: the console
 * pairs name and ID by index, so they must be filled alike.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>The skills that the console offers.</summary>
public sealed class CastSkillDebugger : QGSingleton<CastSkillDebugger>
{
    public int m_CurSelectedSkillIndex;
    public string[] m_SkillNames = [];
    public int[] m_SkillValues = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        m_SkillNames = [.. SkillStaticData.Instance.Data.Select(skill => EasyDebugConsole.NameOf(skill.SkillName))];
        m_SkillValues = [.. SkillStaticData.Instance.Data.Select(skill => skill.ID)];
    }
}
