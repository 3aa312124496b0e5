using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// A lost level was given up. Nothing is lost: its island waits in the evening light, and the plane turns round it.
/// From here the way leads back to the islands.
/// </summary>
public sealed class UITileGameFail : PageBase
{
    private const float IslandY = 75;

    private readonly Node land = new("Land") { Y = IslandY, Scale = (1.5f, 1.5f) };
    private readonly Panel medal = new("Medal") { Picture = "ui/node-current", Size = (176, 176), Y = IslandY - 18 };
    private readonly Caption level = new("", 68, Theme.Gold) { Size = (130, 90), MinTextSize = 30, Y = 3 };
    private readonly Column missing = new() { Name = "Missing", Picture = "ui/card-plain", Width = 580, FitHeight = true, Spacing = 14, Padding = (40, 40) };
    private bool leaves;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node CreateView()
    {
        medal.Add(level);
        return new Node("Fail")
        {
            Anchor = Fill,
            Children = [
                new EveningSky(),
                new CloudBank(560) { FarColor = "#ffc6b4b0", NearColor = "#f3b4c8" },
                new Orbit(isBehind: true) { Y = IslandY },
                land,
                new Panel { Picture = "ui/glow", Color = "#ffe9a0d8", Size = (360, 360), Y = IslandY - 18 }, medal,
                new Orbit(isBehind: false) { Y = IslandY },
                new CloudBank(330) { FarColor = "#f7cfdcd0", NearColor = "#d3b4e4" },
                new Caption("Next time!", 138, Theme.Purple) { Y = 651 },
                new ScaledWidgets(missing) { Y = -441 },
                new ScaledWidgets(new UITileHeartGame()) { Anchor = Top, Y = -99 },
                new ScaledWidgets(new Button(Theme.Green, "Continue", 54) { Name = "Claim", Size = (416, 132), Click = CloseButton }) { Y = -744 },
            ],
        };
    }

    public override void CloseButton()
    {
        KeelLog.Log.Info("UITileGameFail OnClickClaimButton");
        if (!leaves) StartCoroutine(GotoGameStart());
        leaves = true;
    }

    protected override void OnBeginOpen(bool pIsBack)
    {
        var number = Hub.PlayingLevel;
        land.Add(new Island(Math.Max(number, 1), isEvening: true));
        (medal.Active, level.Text) = (number > 0, $"{number}");
        missing.Active = Hub.CurrentRun?.LossSummary is not null;
        if (Hub.CurrentRun?.LossSummary is { } what) Show(what);
    }

    protected override void OnOpened(bool pIsBack) => Sound.instance?.Play(Sound.Tile.Tile_Level_Failed, 1);

    /// <summary>A few things lie there; of many there is only the number.</summary>
    private void Show(LossSummary what)
    {
        if (!what.IsFew) missing.Add(new Label { Text = $"{what.Count:N0}", TextSize = 76, Color = Theme.Purple.Dark });
        missing.Add(new Label { Text = what.Text, TextSize = 38, Color = Theme.Ink });
        if (what.IsFew && what.Pictures.Count > 0)
        {
            missing.Add(new Row
            {
                Name = "Things", Picture = "ui/row", Color = "#efcc98", FitWidth = true, FitHeight = true, Padding = (18, 12), Spacing = 12,
                Children = [.. what.Pictures.Select(static thing => new Panel { Picture = thing, Size = (78, 82), Fit = PictureFit.Contain })],
            });
        }
    }

    private static IEnumerator<Wait> GotoGameStart()
    {
        yield return Wait.For(Hub.ShowDueAd(Hub.NeedShowInter()));
        Hub.OpenGameStartPage(new(OpenReason.LevelFail));
    }

    /// <summary>Half of the way round the island, and the plane while it is there.</summary>
    private sealed class Orbit : Node
    {
        private const float Wide = 474, High = 144, Round = 14, Between = 28, Dot = 13;

        private readonly Vec2[] dots;
        private readonly bool isBehind;

        public Orbit(bool isBehind)
        {
            this.isBehind = isBehind;
            dots = [.. Dots()];
            Add(new Plane(castsShadow: false) { Components = [new TimeAnimation(Fly)] });
        }

        protected override void Draw(Painter to, Vec2 size)
        {
            var dot = isBehind ? Dot * 0.75f : Dot;
            foreach (var place in dots) to.Picture("ui/dot", new(place - (dot / 2, dot / 2), (dot, dot)), Color.White.Fade(isBehind ? 0.5f : 0.95f));
        }

        /// <summary>Further away it is smaller.</summary>
        private void Fly(Node plane, float time)
        {
            var (sin, cos) = MathF.SinCos(time * MathF.Tau / Round);
            plane.Alpha = sin > 0 == isBehind ? 1 : 0;
            plane.Position = (cos * Wide, sin * High);
            plane.Scale = Vec2.One * float.Lerp(1, 0.7f, (sin + 1) / 2);
            ((Plane)plane).Heading = MathF.Atan2(sin * Wide, cos * High * 1.6f) * (180 / MathF.PI);
        }

        private IEnumerable<Vec2> Dots()
        {
            var side = isBehind ? 1 : -1;
            var angle = 0f;
            while (angle <= MathF.PI)
            {
                var (sin, cos) = MathF.SinCos(angle);
                yield return (cos * Wide, side * sin * High);
                angle += Between / MathF.Sqrt(sin * sin * Wide * Wide + cos * cos * High * High);
            }
        }
    }
}
