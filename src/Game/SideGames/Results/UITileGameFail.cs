/*
 * Shows the result of a lost level and leads the player back to the map. CreateView lays out the
 * scene around a few nodes kept in fields, and OnBeginOpen fills those nodes from the hub's level
 * number and the loss summary of the current run. CloseButton, which the Continue button also
 * calls, starts a coroutine that waits for an ad step before it opens the map.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// The page after the player has given up a lost level. It shows what the player still needed to win, and a plane that circles around an island.
/// </summary>
public sealed class UITileGameFail : PageBase
{
    private const float IslandY = 75;

    private readonly Node island = new("Land") { Y = IslandY, Scale = (1.5f, 1.5f) };
    private readonly Panel medal = new("Medal") { Picture = "ui/node-current", Size = (176, 176), Y = IslandY - 18 };
    private readonly Caption levelText = new("", 68, Theme.Gold) { Size = (130, 90), MinTextSize = 30, Y = 3 };
    private readonly Column summaryCard = new()
    {
        Name = "Missing", Picture = "ui/card-plain", Width = 580, FitHeight = true, Spacing = 14, Padding = (40, 40),
    };
    /// <summary>
    /// Set by the first press and never reset, so one instance of the page starts ReturnToMap at
    /// most once, even if the player taps again during the ad.
    /// </summary>
    private bool isLeaving;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node CreateView()
    {
        medal.Add(levelText);
        var glow = new Panel { Picture = "ui/glow", Color = "#ffe9a0d8", Size = (360, 360), Y = IslandY - 18 };
        var continueButton = new Button(Theme.Green, "Continue", 54)
        {
            Name = "Claim", Size = (416, 132), Click = CloseButton,
        };
        // The order of the children matters: the two halves of the plane's orbit enclose the
        // island and the medal in the list, so that the plane passes behind them and then in
        // front.
        return new Node("Fail")
        {
            Anchor = Fill,
            Children = [
                new EveningSky(),
                new CloudBank(560) { FarColor = "#ffc6b4b0", NearColor = "#f3b4c8" },
                new PlaneOrbit(isBehind: true) { Y = IslandY },
                island,
                glow,
                medal,
                new PlaneOrbit(isBehind: false) { Y = IslandY },
                new CloudBank(330) { FarColor = "#f7cfdcd0", NearColor = "#d3b4e4" },
                new Caption("Next time!", 138, Theme.Purple) { Y = 651 },
                new ScaledWidgets(summaryCard) { Y = -441 },
                new ScaledWidgets(new UITileHeartGame()) { Anchor = Top, Y = -99 },
                new ScaledWidgets(continueButton) { Y = -744 },
            ],
        };
    }

    public override void CloseButton()
    {
        KeelLog.Log.Info("UITileGameFail OnClickClaimButton");
        if (!isLeaving) StartCoroutine(ReturnToMap());
        isLeaving = true;
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        // The level is 0 in an endless game. Show the first island then.
        var level = Hub.PlayingLevel;
        island.Add(new Island(Math.Max(level, 1), isEvening: true));
        // The level text is a child of the medal, so the "0" of an endless game is hidden together
        // with it.
        medal.Active = level > 0;
        levelText.Text = $"{level}";
        var summary = Hub.CurrentRun?.LossSummary;
        // Without a current run or a summary, the whole card is hidden instead of standing there
        // empty.
        summaryCard.Active = summary is not null;
        if (summary is not null) Show(summary);
    }

    protected override void OnOpened(bool isReturning) => Sound.Instance?.Play(Sound.Tile.Tile_Level_Failed, 1);

    /// <summary>Shows what the player still needed to win. If there are many items, only shows their number.</summary>
    private void Show(LossSummary summary)
    {
        if (!summary.HasFewItems) summaryCard.Add(new Label { Text = $"{summary.Count:N0}", TextSize = 76, Color = Theme.Purple.Dark });
        summaryCard.Add(new Label { Text = summary.Text, TextSize = 38, Color = Theme.Ink });
        // A summary with few items but no pictures shows only its text, because an empty row would
        // still draw its background and padding.
        if (summary.HasFewItems && summary.Pictures.Count > 0) summaryCard.Add(CreatePictureRow(summary.Pictures));
    }

    /// <summary>
    /// The row is as wide as its content: three pictures take 3 × 78 + 2 × 12 = 258 units, plus the
    /// padding.
    /// </summary>
    private static Row CreatePictureRow(IEnumerable<Picture> pictures) => new()
    {
        Name = "Things", Picture = "ui/row", Color = "#efcc98", FitWidth = true, FitHeight = true, Padding = (18, 12), Spacing = 12,
        Children = [.. pictures.Select(static picture => new Panel { Picture = picture, Size = (78, 82), Fit = PictureFit.Contain })],
    };

    private static IEnumerator<Wait> ReturnToMap()
    {
        // The map opens only when this wait is over, so the ad step comes between the two pages.
        yield return Wait.For(Hub.ShowDueAd(Hub.NeedShowInter()));
        Hub.OpenGameStartPage(new(OpenReason.LevelFail));
    }
}
