/*
 * Keeps each player's stock of props and the one they carry. The handlers check the stock, then
 * change it through the Player methods, which note every change for the TakeChanges that fills the
 * answer.
 */
namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>
    /// A negative count takes away. An entry that falls to 0 stays in the map.
    /// </summary>
    public void GainProp(int id, int count)
    {
        if (!Role.PropMap.TryGetValue(id, out var stock)) Role.PropMap[id] = stock = new RolePropView { Id = ++LastId, TemplateId = id };
        stock.Count += count;
        // A copy with the whole new count, so later changes to the stock don't alter what is noted
        // here.
        Changes.PropMap[id] = stock.Clone();
    }

    /// <summary>0 puts the prop away.</summary>
    public void Carry(int prop)
    {
        Role.PropId = prop;
        Set(RoleProperty.PropId, $"{prop}");
    }

    /// <summary>
    /// Doesn't check the stock itself; the caller must have done so.
    /// </summary>
    public void UseProp(int id, int count)
    {
        GainProp(id, -count);
        if (PropCount(id) == 0 && Role.PropId == id) Carry(0);
    }

    public int PropCount(int id) => Role.PropMap.GetValueOrDefault(id)?.Count ?? 0;
}

/// <summary>The prop that a player takes into matches; each match uses one up.</summary>
sealed class Props
{
    public Props(LobbyRules lobby)
    {
        lobby.Answer<BindPropRequest, BindPropResponse>((player, request) =>
        {
            if (player.PropCount(request.PropId) < 1) throw new Refusal(Codes.NotOwned);
            player.Carry(request.PropId);
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<UnbindPropRequest, UnbindPropResponse>((player, _) =>
        {
            player.Carry(0);
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<UsePropRequest, UsePropResponse>((player, request) =>
        {
            // A negative count would otherwise add props, as UseProp turns its sign around.
            if (request.Count < 1 || player.PropCount(request.Id) < request.Count) throw new Refusal(Codes.NotOwned);
            player.UseProp(request.Id, request.Count);
            return new() { ChangedData = player.TakeChanges() };
        });
    }
}
