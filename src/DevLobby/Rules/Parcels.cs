using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Chests of each kind since the last legendary patch.</summary>
    public Dictionary<int, int> ChestsWithoutLegend { get; init; } = [];
}

/// <summary>What is inside chests and bags, by the odds of the tables.</summary>
sealed class Parcels(LobbyRules lobby)
{
    const int Legendary = 5;

    /// <summary>Gives a parcel's things and tells them by their rows; not what became coins.</summary>
    public Dictionary<int, int> Open(Player player, string list)
    {
        var found = new Dictionary<int, int>();
        foreach (var row in Draw(RewardListStaticData.AllRewardList.Where(row => row.rewardListName == list)))
            Loop.Guard(() => // a pack's row without a number costs nobody the rest: the parcel is open
            {
                var range = Util.ToNumbers(row.itemQuantity).ToArray();
                int count = lobby.Chance.Next(range[0], range[^1] + 1);
                if (player.Give(row.itemType, row.itemID, count)) found[row.ID] = found.GetValueOrDefault(row.ID) + count;
            });
        return found;
    }

    /// <summary>Gives a chest's patches: first the sure ones of each quality, the rest by chance.</summary>
    public Dictionary<int, int> OpenPatches(Player player, Reward chest)
    {
        var ranks = ChestRankStaticData.GetChestRankListByTreasureID(chest.treasure);
        var counts = ranks.ToDictionary(rank => rank.quality, rank => rank.minNum);
        for (int left = chest.totalNum - counts.Values.Sum(); left > 0; left--) counts[Quality(ranks)]++;
        SureLegend(player, chest, counts);

        var found = new Dictionary<int, int>();
        foreach (var (quality, count) in counts)
            if (count > 0 && FurthestSkin(player, quality) is { } piece)
            {
                player.Gain(piece, count);
                found[piece] = count;
            }
            else if (count > 0) player.Gain(ItemStaticData.GameCoinID, count * SpareCoins(quality));
        return found;
    }

    /// <summary>Always, by its own odds, or one of its group.</summary>
    IEnumerable<RewardList> Draw(IEnumerable<RewardList> rows)
    {
        foreach (var group in rows.GroupBy(row => row.randomType == 2 ? row.rewardGroup : -row.ID))
        {
            var first = group.First();
            if (first.randomType == 0 || first.randomType == 1 && lobby.Chance.NextDouble() < first.probability) yield return first;
            if (first.randomType == 2) yield return Pick([.. group], row => row.probability);
        }
    }

    int Quality(List<ChestRank> ranks) => Pick(ranks, rank => rank.prob).quality;

    T Pick<T>(List<T> options, Func<T, double> weight)
    {
        double left = lobby.Chance.NextDouble() * options.Sum(weight);
        return options.Find(option => (left -= weight(option)) < 0) ?? options[^1];
    }

    static void SureLegend(Player player, Reward chest, Dictionary<int, int> counts)
    {
        int without = player.ChestsWithoutLegend.GetValueOrDefault(chest.treasure) + 1;
        if (chest.parameterT > 0 && without >= chest.parameterT && counts.GetValueOrDefault(Legendary) == 0)
        {
            counts[counts.MaxBy(count => count.Value).Key]--;
            counts[Legendary] = 1;
        }
        player.ChestsWithoutLegend[chest.treasure] = counts.GetValueOrDefault(Legendary) > 0 ? 0 : without;
    }

    /// <summary>The patches of the skin that is closest to being sewn.</summary>
    static int? FurthestSkin(Player player, int quality) => ChestSkinStaticData.Instance.Data
        .Select(row => (row.pieceID, Skin: RoleSkinStaticData.GetRoleSkinByID(row.skinID)))
        .Where(row => row.Skin is { Pieces: not null } && row.Skin.quality == quality && !player.IsSparePatch(row.pieceID))
        .OrderBy(row => row.Skin!.Pieces!.Count - player.Count(row.pieceID)).Select(row => (int?)row.pieceID).FirstOrDefault();

    static int SpareCoins(int quality) => ChestSkinStaticData.Instance.Data.Select(row => ItemStaticData.GetItem(row.pieceID))
        .FirstOrDefault(item => item?.quality == quality)?.packagePrice ?? 1;
}
