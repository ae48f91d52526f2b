using Knockabout.Engine;
using Knockabout.Game.Core;
using Xunit;

namespace Knockabout.Game.Tests.Core;

public class TableTests : FreshGame
{
    [Fact]
    public void Match_tables_load_without_a_complaint_and_lead_to_each_other()
    {
        var complaints = new List<string>();
        void Listen(string line, bool isError) { if (isError) complaints.Add(line); }
        Log.Written += Listen;
        try
        {
            foreach (var setting in LevelPropSettingStaticData.Instance.Data)
                foreach (int lot in new[] { setting.PowerPropLot, setting.RareProp, setting.NormalPropLot1, setting.NormalPropLot2, setting.NormalPropLot3 })
                    Assert.NotNull(PropLotStaticData.GetPropLot(lot));
            foreach (var prop in PropStaticData.Instance.Data)
                Assert.True(prop.skillID == 0 || SkillStaticData.S_GetSkillData(prop.skillID) is not null, $"prop {prop.ID} casts nothing");
            foreach (var role in RoleStaticData.Instance.Data)
                Assert.NotNull(SkillStaticData.S_GetSkillData(role.skillID));
            Assert.NotEmpty(SkillConditionStaticData.Instance.Data);
            Assert.NotEmpty(SkillTaskStaticData.Instance.Data);
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Empty(complaints);
    }
}
