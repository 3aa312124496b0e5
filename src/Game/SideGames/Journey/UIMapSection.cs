namespace Quillet.Game.SideGames;

/// <summary>
/// Ten levels of the map. Their islands, the trails between them and the levels themselves lie in three layers, which go on over
/// all sections, so that no seam is seen.
/// </summary>
public sealed class UIMapSection
{
    public const int LevelsPerSection = 10;
    public const float Height = 2560;

    private const int Near = 1;

    /// <summary>Where the ten lie, to and fro, so that the plane has a way to fly.</summary>
    private static readonly Vec2[] itemPositions =
        [(268, 250), (-262, 492), (236, 752), (-214, 1010), (262, 1262), (-268, 1516), (222, 1770), (-236, 2026), (272, 2282), (-208, 2530)];

    private readonly List<(UIMapItem Item, Island Land, Trail? Way)> levels = [];

    public UIMapSection(int sectionId)
    {
        SectionId = sectionId;
        var begin = Hub.BeginLevelId + LevelsPerSection * sectionId;
        for (var level = begin; level <= Math.Min(begin + LevelsPerSection - 1, Hub.EndLevelId); level++) levels.Add(Make(level));
        // What is higher is further away, and lies behind.
        for (var i = levels.Count - 1; i >= 0; i--)
        {
            IslandLayer.Add(levels[i].Land);
            ItemLayer.Add(levels[i].Item);
            if (levels[i].Way is { } way) TrailLayer.Add(way);
        }
        RefreshItemState();
    }

    public int SectionId { get; }
    /// <summary>In the order of their levels.</summary>
    public IEnumerable<UIMapItem> items => levels.Select(static level => level.Item);

    public Node IslandLayer { get; } = new("Islands");
    public Node TrailLayer { get; } = new("Trails");
    public Node ItemLayer { get; } = new("Levels");

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    /// <summary>Where a level lies, from the middle of the map's lower edge.</summary>
    public static Vec2 GetLevelPosition(int level)
    {
        var index = Math.Max(level - Hub.BeginLevelId, 0);
        return itemPositions[index % LevelsPerSection] + (0, index / LevelsPerSection * Height);
    }

    /// <summary>How high it lies, in sections.</summary>
    public static float GetAltitude(int level) => GetLevelPosition(level).Y / Height;

    public UIMapItem? GetLevelItemById(int level) => items.FirstOrDefault(item => item.LevelId == level);
    public UIMapItem? GetFirstLevelItemLessStar() => items.FirstOrDefault(static item => item.star is 1 or 2);

    /// <summary>Shows how far the player is.</summary>
    public void RefreshItemState()
    {
        foreach (var (item, _, way) in levels)
        {
            var level = item.LevelId;
            item.SetState(level <= JourneyMap.showingMaxLevelId ? ItemState.Unlock : ItemState.Lock, level == JourneyMap.showingLevelId);
            way?.IsFlown = level <= JourneyMap.showingLevelId;
            if (item is not UIMapItemCheck check) continue;
            check.SetGiftState(Hub.HasGift(level) ? GiftState.Unlock : Hub.OpenedGifts.Contains(level) ? GiftState.Opened : GiftState.Lock);
            // One that is near tells by itself.
            if (level == Hub.NextGiftLevel && level <= JourneyMap.showingLevelId + Near) check.PreviewRewards();
        }
    }

    /// <summary>The plane leaves a level.</summary>
    public void OnPlaneTookOff(int level) => GetLevelItemById(level)?.SetState(ItemState.Unlock, isHere: false);

    /// <summary>The plane flies by, one way or the other.</summary>
    public void OnPlanePassed(int level, bool isForward)
    {
        if (isForward) GetLevelItemById(level)?.UnlockLevel();
        foreach (var (item, _, way) in levels)
            if (item.LevelId == (isForward ? level : level + 1)) way?.IsFlown = isForward;
    }

    /// <summary>What is further up is further away, and out of sight below the doors at the upper edge.</summary>
    /// <param name="from">The height of the screen's lower edge on the map, and of its upper one.</param>
    public void UpdatePerspective(float from, float to)
    {
        const float near = 405, far = 1440, least = 0.74f, margin = 420, hidden = 440, clear = 620;
        var isSeen = SectionId * Height - margin < to && (SectionId + 1) * Height + margin > from;
        IslandLayer.Active = TrailLayer.Active = ItemLayer.Active = isSeen;
        if (!isSeen) return;
        foreach (var (item, land, way) in levels)
        {
            var size = float.Lerp(1, least, Math.Clamp((item.Y - from - near) / (far - near), -0.2f, 1.2f));
            item.Scale = land.Scale = (size, size);
            item.Alpha = land.Alpha = Math.Clamp((to - item.Y - hidden) / (clear - hidden), 0, 1);
            way?.Alpha = item.Alpha;
        }
    }

    private static (UIMapItem Item, Island Land, Trail? Way) Make(int level)
    {
        var (row, place) = (AppFacade.Instance.ConfigManager.GetTileLevelConfigById(level)!, GetLevelPosition(level));
        var item = row.Checkpoint == 1 ? new UIMapItemCheck(row, place) : new UIMapItem(row, place);
        item.SetStar(Hub.RewardsAlreadyGet.GetValueOrDefault(level));
        item.Click = () => OnTap(item);
        return (item, new Island(level) { Position = place }, level > Hub.BeginLevelId ? new Trail(GetLevelPosition(level - 1), place) : null);
    }

    private static void OnTap(UIMapItem item)
    {
        var level = item.LevelId;
        if (item is UIMapItemCheck { State: GiftState.Unlock } earned) earned.OpenGift();
        else if (level == Hub.CurLevel) Hub.EnterLevel();
        else if (level < Hub.CurLevel)
        {
            if (SideGame.Current!.CanReplay && item.star < 3)
                PageManager.Instance?.OpenUI("UITileMapReplayPopup", new UIMapReplayPopupParam(level, item.LevelConfig.ReplayCoin));
            Toast.instance?.ShowMessage("You've already won this level.");
        }
        else if (item is UIMapItemCheck { State: GiftState.Lock } ahead) ahead.PreviewRewards();
        else Toast.instance?.ShowMessage("Win the levels before this one first.");
    }
}
