/*
 * Keeps the stacks in a player's bag and answers requests to use, sell or combine what is in them.
 * Gain and Spend work by kind of item, and end in Put and Take, which change one stack and record
 * a copy of it for the next TakeChanges. The handlers in Bag find a stack by its own Id, check the
 * request, and go through these methods, so that the answer holds what changed. A rule that isn't
 * met ends in a Refusal.
 */
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>The last number given to a stack, sticker or anything else that has one.</summary>
    public int LastId { get; set; }

    /// <summary>
    /// Adds up several stacks, as items such as chests don't share one; 0 if there is none.
    /// </summary>
    public int Count(int item) => Role.Items.Where(stack => stack.TemplateId == item).Sum(stack => stack.Count);

    public ItemView? Stack(long id) => Role.Items.FirstOrDefault(stack => stack.Id == id);

    /// <summary>Adds to the stack of that kind. Chests lie side by side, each with its own lock.</summary>
    public void Gain(int item, int count)
    {
        // Comes first, while the stack still has its old count.
        if (item == ItemStaticData.StrengthID) CatchBreath();
        if (item == ItemStaticData.SeasonExpID) GainSeasonExperience(count);
        else if (item == ItemStaticData.StarID) GainStars(count);
        else if (ItemStaticData.GetItem(item) is { itemType: "treasure" })
            for (int i = 0; i < count; i++) Put(new ItemView { Id = ++LastId, TemplateId = item }, 1);
        else Put(Role.Items.FirstOrDefault(stack => stack.TemplateId == item) ?? new ItemView { Id = ++LastId, TemplateId = item }, count);
    }

    /// <summary>Refuses before anything is taken.</summary>
    public void Spend(int item, int count)
    {
        // A count of 0 passes and takes nothing. The sum over all stacks is compared here, so the
        // loop below never runs short halfway.
        if (count < 0 || Count(item) < count) throw new Refusal(item is ItemStaticData.GameCoinID or ItemStaticData.ShopCoinID ? Codes.TooExpensive : Codes.NotOwned);
        // Goes through a copy of the list, since Take may remove an emptied stack from Role.Items.
        // Spending 5 from stacks of 3 and 4 takes 3, then 2, and leaves 2.
        foreach (var stack in Role.Items.Where(stack => stack.TemplateId == item).ToList())
        {
            // Take refuses counts below 1, so the loop has to end once all is paid.
            if (count == 0) return;
            int taken = Math.Min(count, stack.Count);
            Take(stack, taken);
            count -= taken;
        }
    }

    public void Take(ItemView stack, int count)
    {
        if (count < 1 || stack.Count < count) throw new Refusal(Codes.NotOwned);
        stack.Count -= count;
        // A copy, as the stack itself goes on changing. An emptied one is recorded with count 0
        // even if the next line removes it.
        Changes.Items[stack.Id] = stack.Clone();
        // Only an explicit false keeps an empty stack; an item missing from the table gives null
        // here and is removed.
        if (stack.Count == 0 && ItemStaticData.GetItem(stack.TemplateId)?.deleteWhileEmpty != false) Role.Items.Remove(stack);
    }

    void Put(ItemView stack, int count)
    {
        if (!Role.Items.Contains(stack)) Role.Items.Add(stack);
        stack.Count += count;
        Changes.Items[stack.Id] = stack.Clone();
    }
}

/// <summary>Using, selling and sewing together what lies in the bag.</summary>
sealed class Bag
{
    readonly LobbyRules lobby;
    readonly Parcels parcels;

    public Bag(LobbyRules lobby, Parcels parcels)
    {
        (this.lobby, this.parcels) = (lobby, parcels);
        lobby.Answer<UseItemRequest, UseItemResponse>(Use);
        lobby.Answer<SellItemRequest, SellItemResponse>(Sell);
        lobby.Answer<CombinePieceRequest, CombinePieceResponse>(Combine);
    }

    UseItemResponse Use(Player player, UseItemRequest request)
    {
        var stack = player.Stack(request.Id) ?? throw new Refusal(Codes.NotOwned);
        // Checked before the switch, because the effects below come before the items are taken.
        if (request.Count < 1 || stack.Count < request.Count) throw new Refusal(Codes.NotOwned);
        // The first word chooses the effect and the number of parts has to fit. "role,12,3" used
        // twice lends puppet 12 for 6 days.
        switch (ItemStaticData.GetItem(stack.TemplateId)?.typeParameter.Split(','))
        {
            case ["role", var role, var days]:
                player.Lend(int.Parse(role), int.Parse(days) * request.Count);
                break;
            case ["buff", var item, _, var minutes]:
                player.Buff(int.Parse(item), int.Parse(minutes) * request.Count);
                break;
            case ["treasure", var list] when stack.Count > 0 && RewardStaticData.GetRewardByItemID(stack.TemplateId) is null:
                for (int i = 0; i < request.Count; i++) parcels.Open(player, list);
                break;
            default:
                throw new Refusal(Codes.Useless);
        }
        // Taken last, so an item that turns out to be Useless stays in the bag.
        player.Take(stack, request.Count);
        return new() { ChangedData = player.TakeChanges() };
    }

    static SellItemResponse Sell(Player player, SellItemRequest request)
    {
        var stack = player.Stack(request.Id) ?? throw new Refusal(Codes.NotOwned);
        var item = ItemStaticData.GetItem(stack.TemplateId);
        // Badges may be worn: their own dealer knows.
        if (item is null || item.itemType == "badge" || item.packagePrice < 0 || !int.TryParse(item.sellType, out int currency)) throw new Refusal(Codes.Unsaleable);
        // Also checks the count, and throws before anything is paid out.
        player.Take(stack, request.Count);
        player.Gain(currency, item.packagePrice * request.Count);
        return new() { ChangedData = player.TakeChanges() };
    }

    static CombinePieceResponse Combine(Player player, CombinePieceRequest request)
    {
        // Every other CombineType is treated as a skin.
        bool isPuppet = request.CombineType == CombineType.Puppet;
        var pieces = isPuppet ? RoleStaticData.GetRoleByID(request.Id)?.Pieces : RoleSkinStaticData.GetRoleSkinByID(request.Id)?.Pieces;
        if (pieces is not { Count: > 0 }) throw new Refusal(Codes.NotForSale);
        if (isPuppet ? player.Owns(request.Id) : player.OwnsSkin(request.Id)) throw new Refusal(Codes.OwnedAlready);
        // Spend would refuse as well, but with NotOwned instead of the code for missing patches.
        if (player.Count(pieces.ItemID) < pieces.Count) throw new Refusal(Codes.TooFewPatches);

        player.Spend(pieces.ItemID, pieces.Count);
        if (isPuppet) player.Welcome(request.Id);
        else player.GainSkin(request.Id);
        return new() { CombineType = request.CombineType, ChangedData = player.TakeChanges() };
    }
}
