namespace Quillet.Game.SideGames;

/// <summary>A level on the map of the puzzle games: its button, its island, and the line from the previous level.</summary>
internal sealed class JourneyLevel
{
    /// <summary>The map shows the contents of the next gift if the plane is at most this many levels away from it.</summary>
    private const int PreviewDistance = 1;

    public JourneyLevel(int levelId)
    {
        var row = AppFacade.Instance.ConfigManager.GetTileLevelConfigById(levelId)!;
        var position = UIMapSection.GetLevelPosition(levelId);
        Button = row.HasGift ? new UIMapItemCheck(row, position) : new UIMapItem(row, position);
        // The player earns one star with each reward of the level.
        Button.SetStar(Hub.RewardsAlreadyGet.GetValueOrDefault(levelId));
        Button.Click = OnTap;
        if (levelId > Hub.BeginLevelId) Trail = new(UIMapSection.GetLevelPosition(levelId - 1), position);
        Island = new(levelId) { Position = position };
    }

    public UIMapItem Button { get; }
    public Island Island { get; }

    /// <summary>The line from the previous level to this one. Null for the first level.</summary>
    public Trail? Trail { get; }

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private int LevelId => Button.LevelId;

    /// <summary>Updates the level after the player's progress has changed.</summary>
    public void Refresh()
    {
        var state = LevelId <= JourneyMap.LastUnlockedLevel ? ItemState.Unlock : ItemState.Lock;
        Button.SetState(state, isPlaneHere: LevelId == JourneyMap.PlaneLevel);
        Trail?.IsFlown = LevelId <= JourneyMap.PlaneLevel;
        if (Button is not UIMapItemCheck giftButton) return;
        giftButton.SetGiftState(GetGiftState());
        if (LevelId == Hub.NextGiftLevel && LevelId <= JourneyMap.PlaneLevel + PreviewDistance) giftButton.PreviewRewards();
    }

    /// <summary>
    /// Makes the level smaller further up the map, because it is further away. Fades it out below the buttons at the upper edge of the screen.
    /// </summary>
    /// <param name="screenBottom">The lower end of the visible part of the map.</param>
    /// <param name="screenTop">The upper end of the visible part of the map.</param>
    public void UpdatePerspective(float screenBottom, float screenTop)
    {
        var scale = MapPerspective.GetScale(Button.Y - screenBottom);
        Button.Scale = (scale, scale);
        Island.Scale = (scale, scale);

        var alpha = MapPerspective.GetAlpha(screenTop - Button.Y);
        Button.Alpha = alpha;
        Island.Alpha = alpha;
        Trail?.Alpha = alpha;
    }

    private GiftState GetGiftState()
    {
        if (Hub.HasGift(LevelId)) return GiftState.Unlock;
        return Hub.OpenedGifts.Contains(LevelId) ? GiftState.Opened : GiftState.Lock;
    }

    private void OnTap()
    {
        if (Button is UIMapItemCheck { State: GiftState.Unlock } earnedGift) earnedGift.OpenGift();
        else if (LevelId == Hub.CurLevel) Hub.EnterLevel();
        else if (LevelId < Hub.CurLevel) OnWonLevelTap();
        else if (Button is UIMapItemCheck { State: GiftState.Lock } lockedGift) lockedGift.PreviewRewards();
        else Toast.Instance?.ShowMessage("Win the levels before this one first.");
    }

    /// <summary>Tells the player that they have already won this level. If they can still earn stars in it, offers to play it again.</summary>
    private void OnWonLevelTap()
    {
        if (SideGame.Current!.CanReplay && !Button.HasAllStars)
            PageManager.Instance?.OpenUI("UITileMapReplayPopup", new UIMapReplayPopupParam(LevelId, Button.LevelConfig.ReplayCoin));
        Toast.Instance?.ShowMessage("You've already won this level.");
    }
}
