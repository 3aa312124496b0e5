namespace Quillet.Game.SideGames;

/// <summary>
/// A part of the map with ten levels. Its islands, lines and buttons are in separate layers. <see cref="JourneyMap"/> combines each layer with those of
/// the other parts, so that the player can't see the border between two parts.
/// </summary>
public sealed class UIMapSection
{
    public const int LevelsPerSection = 10;

    /// <summary>The height of a part of the map with ten levels.</summary>
    public const float Height = 2560;

    /// <summary>The map shows the contents of the next gift if the plane is at most this many levels away from it.</summary>
    private const int PreviewDistance = 1;

    /// <summary>How far the islands of this part can extend into the neighbouring parts of the map.</summary>
    private const float IslandMargin = 420;

    /// <summary>The positions of the ten levels, relative to the middle of the lower edge.</summary>
    private static readonly Vec2[] ItemPositions =
        [(268, 250), (-262, 492), (236, 752), (-214, 1010), (262, 1262), (-268, 1516), (222, 1770), (-236, 2026), (272, 2282), (-208, 2530)];

    private readonly List<MapLevel> levels = [];

    public UIMapSection(int sectionId)
    {
        SectionId = sectionId;
        var firstLevel = Hub.BeginLevelId + LevelsPerSection * sectionId;
        var lastLevel = Math.Min(firstLevel + LevelsPerSection - 1, Hub.EndLevelId);
        for (var level = firstLevel; level <= lastLevel; level++) levels.Add(CreateLevel(level));
        // Higher levels are further away. Draw them first, behind the others.
        foreach (var (item, island, trail) in levels.AsEnumerable().Reverse())
        {
            IslandLayer.Add(island);
            ItemLayer.Add(item);
            if (trail is not null) TrailLayer.Add(trail);
        }
        RefreshItemState();
    }

    public int SectionId { get; }

    /// <summary>The buttons of the levels, in ascending order.</summary>
    public IEnumerable<UIMapItem> Items => levels.Select(static level => level.Item);

    public Node IslandLayer { get; } = new("Islands");
    public Node TrailLayer { get; } = new("Trails");
    public Node ItemLayer { get; } = new("Levels");

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    /// <summary>Returns the position of a level on the whole map, relative to the middle of its lower end.</summary>
    public static Vec2 GetLevelPosition(int level)
    {
        var index = Math.Max(level - Hub.BeginLevelId, 0);
        return ItemPositions[index % LevelsPerSection] + (0, index / LevelsPerSection * Height);
    }

    /// <summary>Returns how high up the map a level is. 1 stands for ten levels.</summary>
    public static float GetAltitude(int level) => GetLevelPosition(level).Y / Height;

    public UIMapItem? GetLevelItemById(int level) => Items.FirstOrDefault(item => item.LevelId == level);
    public UIMapItem? GetFirstLevelItemLessStar() => Items.FirstOrDefault(static item => item.StarCount is 1 or 2);

    /// <summary>Updates all levels and gifts after the player's progress has changed.</summary>
    public void RefreshItemState()
    {
        foreach (var (item, _, trail) in levels)
        {
            var level = item.LevelId;
            var state = level <= JourneyMap.LastUnlockedLevel ? ItemState.Unlock : ItemState.Lock;
            item.SetState(state, isPlaneHere: level == JourneyMap.PlaneLevel);
            trail?.IsFlown = level <= JourneyMap.PlaneLevel;
            if (item is not UIMapItemCheck giftItem) continue;
            giftItem.SetGiftState(GetGiftState(level));
            if (level == Hub.NextGiftLevel && level <= JourneyMap.PlaneLevel + PreviewDistance) giftItem.PreviewRewards();
        }
    }

    /// <summary>Called when the plane leaves a level.</summary>
    public void OnPlaneTookOff(int level) => GetLevelItemById(level)?.SetState(ItemState.Unlock, isPlaneHere: false);

    /// <summary>Called when the plane flies past a level.</summary>
    /// <param name="isForward">False if the plane flies back after a lost level.</param>
    public void OnPlanePassed(int level, bool isForward)
    {
        if (isForward) GetLevelItemById(level)?.UnlockLevel();
        // Each line belongs to the level at its upper end. A plane that flies back down has just left the line above the passed level, which belongs to
        // the next higher level.
        var trailLevel = isForward ? level : level + 1;
        foreach (var (item, _, trail) in levels)
            if (item.LevelId == trailLevel) trail?.IsFlown = isForward;
    }

    /// <summary>
    /// Makes levels further up the map smaller, because they are further away. Fades levels out below the buttons at the upper edge of the screen.
    /// </summary>
    /// <param name="screenBottom">The lower end of the visible part of the map.</param>
    /// <param name="screenTop">The upper end of the visible part of the map.</param>
    public void UpdatePerspective(float screenBottom, float screenTop)
    {
        var lowerEdge = SectionId * Height - IslandMargin;
        var upperEdge = (SectionId + 1) * Height + IslandMargin;
        var isVisible = lowerEdge < screenTop && upperEdge > screenBottom;
        IslandLayer.Active = isVisible;
        TrailLayer.Active = isVisible;
        ItemLayer.Active = isVisible;
        if (!isVisible) return;
        foreach (var (item, island, trail) in levels)
        {
            var scale = MapPerspective.GetScale(item.Y - screenBottom);
            item.Scale = (scale, scale);
            island.Scale = (scale, scale);

            var alpha = MapPerspective.GetAlpha(screenTop - item.Y);
            item.Alpha = alpha;
            island.Alpha = alpha;
            trail?.Alpha = alpha;
        }
    }

    private static GiftState GetGiftState(int level)
    {
        if (Hub.HasGift(level)) return GiftState.Unlock;
        return Hub.OpenedGifts.Contains(level) ? GiftState.Opened : GiftState.Lock;
    }

    private static MapLevel CreateLevel(int level)
    {
        var row = AppFacade.Instance.ConfigManager.GetTileLevelConfigById(level)!;
        var position = GetLevelPosition(level);
        var item = row.HasGift ? new UIMapItemCheck(row, position) : new UIMapItem(row, position);
        // The player earns one star with each reward of the level.
        item.SetStar(Hub.RewardsAlreadyGet.GetValueOrDefault(level));
        item.Click = () => OnTap(item);
        var trail = level > Hub.BeginLevelId ? new Trail(GetLevelPosition(level - 1), position) : null;
        return new(item, new Island(level) { Position = position }, trail);
    }

    private static void OnTap(UIMapItem item)
    {
        var level = item.LevelId;
        if (item is UIMapItemCheck { State: GiftState.Unlock } earnedGift) earnedGift.OpenGift();
        else if (level == Hub.CurLevel) Hub.EnterLevel();
        else if (level < Hub.CurLevel) OnWonLevelTap(item);
        else if (item is UIMapItemCheck { State: GiftState.Lock } lockedGift) lockedGift.PreviewRewards();
        else Toast.Instance?.ShowMessage("Win the levels before this one first.");
    }

    private static void OnWonLevelTap(UIMapItem item)
    {
        if (SideGame.Current!.CanReplay && !item.HasAllStars)
            PageManager.Instance?.OpenUI("UITileMapReplayPopup", new UIMapReplayPopupParam(item.LevelId, item.LevelConfig.ReplayCoin));
        Toast.Instance?.ShowMessage("You've already won this level.");
    }

    /// <summary>A level on the map, with its button and its island.</summary>
    /// <param name="Trail">The line from the previous level to this one. Null for the first level.</param>
    private sealed record MapLevel(UIMapItem Item, Island Island, Trail? Trail);
}
