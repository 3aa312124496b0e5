namespace Quillet.Game.SideGames;

// Asks the player whether to leave the level, or whether to continue it after a loss. Continuing costs coins, a heart, or a helper such as undo.
public sealed partial class LevelRun
{
    /// <summary>The question that the player was asked last: how to go on after a loss, or whether to leave the level.</summary>
    private SlotFullPageMode question;

    private PageBase? questionPage;

    /// <summary>Continues the game after a loss. Null if the game can't continue.</summary>
    private Action? playOn;

    /// <summary>Whether the player has lost the level, but can pay to continue it.</summary>
    public bool CanPlayOn => state == State.Lost && playOn is not null;

    /// <summary>The price for continuing a lost level: coins, a heart, or a helper such as undo.</summary>
    public TileRewardItemData PlayOnPrice => question switch
    {
        SlotFullPageMode.UseMagnet => new(TileGamePropId.TILE_MAGNETNEW_ID, 1),
        SlotFullPageMode.BlockFailed => new(TileGamePropId.BLOCK_BOMB, 1),
        SlotFullPageMode.Jam3DFailed => new(TileGamePropId.JAM3D_REPLACE, 1),
        SlotFullPageMode.NormalFailed when Hub.UseProp => new(TileGamePropId.TILE_REVOCATION_ID, 1),
        SlotFullPageMode.Tile3D when Hub.UseProp => new(TileGamePropId.TILE3D_REVERT, 1),
        SlotFullPageMode.RepeatPlay when !IsReplay => new(TileGamePropId.TILE_HEART_ID, 1),
        SlotFullPageMode.RepeatPlay => new(TileGamePropId.Quillet_Coin, row?.ReplayCoin ?? 0),
        _ => new(TileGamePropId.Quillet_Coin, Tables.GetLevelReplayCoin(TileGameArchive.GetCoinPlayonTimes())),
    };

    /// <summary>Asks whether the player wants to leave the level before its end.</summary>
    public void AskToLeave(SlotFullPageMode question = SlotFullPageMode.GoBack)
    {
        if (state == State.Playing) OpenQuestion(question, tilesLeft: 0);
    }

    /// <summary>Called when the player decides not to leave the level.</summary>
    public void CancelLeave()
    {
        if (state == State.Playing) CloseQuestion();
    }

    /// <summary>Continues a lost level if the player can pay for it. Otherwise, changes nothing and returns false.</summary>
    /// <param name="propId">The id of what the player pays with, see <see cref="TileGamePropId"/>.</param>
    public bool TryPlayOn(int propId, int count)
    {
        if (!CanPlayOn || !TryPay(propId, count)) return false;
        var continueGame = playOn!;
        state = State.Playing;
        playOn = null;
        // On some maps, the loss has moved the player back to an earlier level. Undo that, because the player now continues this level.
        if (CostsHeart) Hub.CurLevel = Level;
        ReportPlayOn(propId, count);
        TileGameArchive.AddPlayonTimes();
        if (propId == TileGamePropId.Quillet_Coin) TileGameArchive.AddCoinPlayonTimes();
        CloseQuestion();
        continueGame();
        return true;
    }

    /// <summary>
    /// Lets the player pay coins, a heart or a helper to continue a level. A heart is only taken later, if the player doesn't win the level.
    /// </summary>
    private bool TryPay(int propId, int count)
    {
        if (propId != TileGamePropId.TILE_HEART_ID) return TilePropManager.Instance.UseProp(propId, count);
        if (HeartManager.Instance.Count < count) return false;
        HeartManager.Instance.IsHeartAtStake = CostsHeart;
        return true;
    }

    private void OpenQuestion(SlotFullPageMode question, int tilesLeft)
    {
        this.question = question;
        var param = new UITileSlotFullParam(this, question, tilesLeft, TileGameArchive.GetPlayonTimes(), PlayTime);
        questionPage = PageManager.Instance?.OpenUI("UITileSlotFull", param);
    }

    private void CloseQuestion()
    {
        questionPage.OrNull()?.Close();
        questionPage = null;
    }
}
