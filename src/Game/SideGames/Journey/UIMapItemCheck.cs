namespace Quillet.Game.SideGames;

public enum GiftState { Lock, Unlock, Opened }

/// <summary>A level with a gift, which stands on its island. Ahead it shows what is in it; earned, it waits to be opened, once.</summary>
public sealed class UIMapItemCheck : UIMapItem
{
    private const float Opening = 0.5f;

    private readonly Button gift = new() { Name = "Gift", Size = (140, 132) };
    private readonly Panel box = new("Box") { Size = (140, 132) };
    private readonly Panel light = new("Light") { Picture = "ui/glow", Color = "#fff3b8d0", Size = (300, 300) };
    private readonly UITileGamePopup preview;

    public UIMapItemCheck(TileLevelConfig_Data row, Vec2 position) : base(row, position)
    {
        // Towards the outside, so that the way is free.
        gift.Position = (MathF.Sign(position.X) * 138, 6);
        gift.Add(light);
        gift.Add(box);
        preview = gift.Add(new UITileGamePopup(TileRewardItemData.ParsePrizes(row.CheckpointReward), position.X + gift.X) { Y = 84, Active = false });
        Add(gift);
    }

    /// <summary>The thing itself, for guides.</summary>
    public Node Gift => box;
    public GiftState State { get; private set; }

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public void SetGiftState(GiftState state)
    {
        State = state;
        preview.Active = false;
        light.Active = state == GiftState.Unlock;
        (box.Picture, box.Size) = state == GiftState.Opened ? ("journey/gift-open", (126, 137)) : ("journey/gift", (140, 132));
        gift.Click = state == GiftState.Lock ? PreviewRewards : Press;
    }

    /// <summary>Shows what is in it, or hides that again.</summary>
    public void PreviewRewards() => preview.Active = !preview.Active;

    /// <summary>What is in it is the player's at once; then one sees it.</summary>
    public void OpenGift()
    {
        if (!Hub.TryOpenGift(LevelId, out var prizes)) return;
        Sound.instance?.Play(Sound.Tile.Tile_GiftBox_open, 1);
        PageManager.Instance!.StartCoroutine(Show(new(prizes)));
    }

    private IEnumerator<Wait> Show(TileGameRewardParam prizes)
    {
        // The purse counts them when the player is told.
        var held = PageManager.Instance!.Node.AddComponent(CoinFlight.For(prizes.Prizes));
        using var locked = Stage.Input.LockPointer("a gift opens");
        gift.PunchScale((0.25f, -0.2f), Opening, 3);
        yield return Wait.Seconds(Opening);
        if (this.Exists()) SetGiftState(GiftState.Opened);
        PageManager.Instance?.OpenUI("UITileGameReward", prizes);
        held.Destroy();
    }
}
