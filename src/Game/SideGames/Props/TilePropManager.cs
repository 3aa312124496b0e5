namespace Quillet.Game.SideGames;

/// <summary>Adds and takes what the player owns in the puzzle games: helpers, hearts and coins, by the ids of <see cref="TileGamePropId"/>.</summary>
public sealed class TilePropManager : Singleton<TilePropManager>
{
    /// <summary>How often the player can buy each pack while a game is open.</summary>
    public const int MaxPackNum = 99;

    /// <summary>Stores which helpers the player has got today for watching a video.</summary>
    public TilePropWatchAdsData TileWatchData { get; } = new();

    /// <summary>Returns how many helpers, hearts or coins the player has.</summary>
    public int GetPropCount(int propId)
    {
        if (propId == TileGamePropId.Quillet_Coin) return Data.CurrencyData.CurrentBalance;
        if (propId == TileGamePropId.TILE_HEART_ID) return HeartManager.Instance.Count;
        if (TileProp.Find(propId) is { } prop) return prop.Count;
        KeelLog.Log.Error($"{propId} is not tile prop");
        return 0;
    }

    public void AddProp(int propId, int count = 1) => AddProp($"{propId},{count};");

    /// <param name="rewards">Pairs of id and count: "19002,1;10000,20;"</param>
    public void AddProp(string rewards) => AddProp(TileRewardItemData.ParsePrizes(rewards));

    public void AddProp(IReadOnlyList<Prize> prizes)
    {
        Prize.Give(PropStatisticsData.RewardLocation.Tile, [.. prizes]);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshProp);
    }

    /// <summary>Takes helpers, hearts or coins from the player. Returns false, and takes nothing, if there are too few.</summary>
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
