namespace Quillet.Game.SideGames;

public enum GiftState { Lock, Unlock, Opened }

/// <summary>The button of a level with a gift. A tap on the gift shows its contents. After winning the level, the player can open the gift.</summary>
public sealed class UIMapItemCheck : UIMapItem
{
    private const float OpeningDuration = 0.5f;

    private readonly Button gift = new() { Name = "Gift", Size = (140, 132) };
    private readonly Panel box = new("Box") { Size = (140, 132) };
    private readonly Panel light = new("Light") { Picture = "ui/glow", Color = "#fff3b8d0", Size = (300, 300) };
    private readonly UITileGamePopup preview;

    public UIMapItemCheck(TileLevelConfig_Data row, Vec2 position) : base(row, position)
    {
        // Put the gift on the outer side of the level's button. The line to the next level is on the inner side.
        gift.Position = (MathF.Sign(position.X) * 138, 6);
        gift.Add(light);
        gift.Add(box);
        var prizes = TileRewardItemData.ParsePrizes(row.CheckpointReward);
        preview = gift.Add(new UITileGamePopup(prizes, giftX: position.X + gift.X) { Y = 84, Active = false });
        Add(gift);
    }

    /// <summary>The picture of the gift, to which a tutorial points.</summary>
    public Node Gift => box;

    public GiftState State { get; private set; }

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    /// <summary>Updates the gift after the player has earned or opened it.</summary>
    public void SetGiftState(GiftState state)
    {
        State = state;
        preview.Active = false;
        light.Active = state == GiftState.Unlock;
        var isOpened = state == GiftState.Opened;
        box.Picture = isOpened ? "journey/gift-open" : "journey/gift";
        box.Size = isOpened ? (126, 137) : (140, 132);
        gift.Click = state == GiftState.Lock ? PreviewRewards : Press;
    }

    /// <summary>Shows or hides a preview of the gift's contents.</summary>
    public void PreviewRewards() => preview.Active = !preview.Active;

    /// <summary>Opens the gift if the player has earned it. The player receives the contents at once, before the animation.</summary>
    public void OpenGift()
    {
        if (!Hub.TryOpenGift(LevelId, out var prizes)) return;
        Sound.Instance?.Play(Sound.Tile.Tile_GiftBox_open, 1);
        PageManager.Instance!.StartCoroutine(ShowPrizes(new(prizes)));
    }

    private IEnumerator<Wait> ShowPrizes(TileGameRewardParam prizes)
    {
        // The player already owns the new coins. Leave them out of the displayed coin balance until the next page shows them.
        var hiddenCoins = PageManager.Instance!.Node.AddComponent(CoinFlight.Create(prizes.Prizes));
        using var pointerLock = Stage.Input.LockPointer("a gift opens");
        gift.PunchScale((0.25f, -0.2f), OpeningDuration, 3);
        yield return Wait.Seconds(OpeningDuration);
        if (this.Exists()) SetGiftState(GiftState.Opened);
        PageManager.Instance?.OpenUI("UITileGameReward", prizes);
        hiddenCoins.Destroy();
    }
}
