namespace Quillet.Game.SideGames;

/// <summary>Gives and takes what the player owns in the puzzle games: coins, hearts, and helpers such as undo.</summary>
public sealed class TilePropManager : Singleton<TilePropManager>
{
    /// <summary>How often the player can buy the same pack while a puzzle game is open.</summary>
    public const int MaxPackNum = 99;

    /// <summary>Remembers for which helpers the player has watched a video today.</summary>
    public TilePropWatchAdsData TileWatchData { get; } = new();

    /// <summary>Returns how many coins, hearts or helpers with this id the player has.</summary>
    public int GetPropCount(int propId)
    {
        if (propId == TileGamePropId.Quillet_Coin) return Data.CurrencyData.CurrentBalance;
        if (propId == TileGamePropId.TILE_HEART_ID) return HeartManager.Instance.Count;
        if (TileProp.Find(propId) is { } prop) return prop.Count;
        KeelLog.Log.Error($"{propId} is not tile prop");
        return 0;
    }

    public void AddProp(int propId, int count = 1) => AddProp($"{propId},{count};");

    /// <param name="rewards">The id and the number of each reward, such as "19002,1;10000,20;".</param>
    public void AddProp(string rewards) => AddProp(TileRewardItemData.ParsePrizes(rewards));

    public void AddProp(IReadOnlyList<Prize> prizes)
    {
        Prize.Give(PropStatisticsData.RewardLocation.Tile, [.. prizes]);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshProp);
    }

    /// <summary>Takes coins, hearts or helpers from the player. Returns false if the player doesn't have enough.</summary>
    public bool UseProp(int propId, int count)
    {
        if (GetPropCount(propId) < count) return false;
        if (count <= 0) return true;
        if (propId == TileGamePropId.Quillet_Coin) Data.CurrencyData.DebitBalance(count);
        else if (propId == TileGamePropId.TILE_HEART_ID) HeartManager.Instance.Consume();
        else TileProp.Find(propId)!.Count -= count;
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshProp);
        return true;
    }
}
