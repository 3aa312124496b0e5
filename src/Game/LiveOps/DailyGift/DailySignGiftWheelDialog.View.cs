using static Quillet.Engine.Anchor;

namespace Quillet.Game;

public sealed partial class DailySignGiftWheelDialog
{
    private const float Height = 18;

    private readonly Panel RotationView = new("Disc") { Picture = "gifts/disc", Size = (536, 536) };
    private readonly Panel PointerAni = new("Hand") { Picture = "gifts/hand", Size = (180, 180), Y = 316 };
    private readonly Button BtnStop = new(Theme.Green, "Stop", 52) { Name = "Stop", Anchor = Bottom, Y = 196, Active = false };
    private readonly Button BtnClose = new(Theme.Green, "Collect") { Name = "Collect", Anchor = Bottom, Y = 196, Active = false };
    private readonly Lamps lamps = new() { Size = (624, 624) };
    private readonly Node wheel = new("Wheel") { Y = Height };
    private CoinFlight? coins;

    /// <summary>Night falls, so that the lamps shine.</summary>
    protected override Color BackdropColor => "#121843de";

    protected override Node? CreateView()
    {
        if (spin is null) return null;
        for (var i = 0; i < LuckyWheel.Sectors.Count; i++) RotationView.Add(Label(i, spin.Wheel[i]));
        var (rim, hub) = (new Panel { Picture = "gifts/rim", Size = (720, 720) }, new Panel { Picture = "gifts/hub", Size = (536, 536) });
        foreach (var part in (Node[])[rim, RotationView, hub, lamps, PointerAni]) wheel.Add(part);
        BtnStop.Click = Once(Stop);
        BtnClose.Click = Once(Collect);
        return new Node("LuckyWheel")
        {
            Size = (720, 1280),
            Children = [
                new Panel { Picture = "ui/rays", Size = (1600, 1600), Y = Height, Alpha = 0.2f },
                new Panel { Picture = "ui/glow", Color = "#ffb45e", Size = (1000, 1000), Y = Height, Alpha = 0.5f },
                wheel,
                new Ribbon("Lucky wheel", Theme.Coral) { Anchor = Top, Y = -166, Width = 544 },
                BtnStop, BtnClose,
            ],
        };
    }

    /// <summary>The number of a sector, at its outer edge. Coins lie on cream, hints on coral.</summary>
    private static Node Label(int sector, Prize prize)
    {
        var text = new DailySignChildGift(prize).Text;
        var label = prize.Kind == PrizeKind.Coins
            ? new Label { Text = text, TextSize = 44, Color = "#8a4a10" }
            : new Caption(text, prize.Kind.IsHalfPrice ? 36 : 44, Theme.Coral);
        label.Y = 226;
        var spoke = new Node($"Sector{sector}") { Rotation = -Sector * sector, Children = [label] };
        if (prize.Kind.IsHalfPrice) spoke.Add(DailySignChildGift.CreateHalfPriceTag(1)).Position = (0, 116);
        return spoke;
    }

    /// <summary>Each peg pushes the hand aside, which then falls back.</summary>
    private void Lean()
    {
        const float touch = 7, most = 22;
        // How far the last peg has come since it touched the hand.
        var way = (720 + Sector / 2 + touch - RotationView.Rotation) % Sector;
        PointerAni.Rotation = way <= 2 * touch ? way / (2 * touch) * most : Math.Max(most - (way - 2 * touch) * 5, 0);
    }

    private void ShowAward()
    {
        (lamps.Quick, lamps.All) = (false, true);
        var prize = spin!.Prize;
        var award = wheel.Add(new Node("Award")
        {
            Children = [
                new Panel { Picture = "gifts/plate", Size = (536, 536) },
                new DailySignChildGift(prize).CreateColumn(140, new() { TextSize = 60, Color = Theme.Ink }),
                new Particles
                {
                    Picture = "ui/confetti", Size = (80, 80), Lifetime = (1, 1.8f), Speed = (260, 620), PieceSize = (16, 26), Gravity = (0, -520), Drag = 1,
                    Tumble = (1, 3), Spin = (-200, 200), Tints = [Theme.Coral, Theme.Gold, Theme.Green, Theme.Blue, Theme.Purple],
                },
            ],
        });
        // Below the lamps and the hand.
        award.Index = lamps.Index;
        award.FindDeep<Particles>()!.Burst(60);
        award.Scale = Vec2.Zero;
        award.ScaleTo(1, 0.4f).Ease(Ease.BackOut);
        BtnClose.Active = true;
    }

    private void Collect()
    {
        PlayButton();
        BtnClose.FadeTo(0, 0.15f);
        coins!.Fly(wheel, Close);
    }

    /// <summary>Lights on the rim. They run while the wheel turns, and all shine for the prize.</summary>
    private sealed class Lamps : Node
    {
        private const int Count = 16;
        private const float Radius = 292;

        public bool Quick { get; set; }
        public bool All { get; set; }

        protected override void Draw(Painter to, Vec2 size)
        {
            var beat = (int)(Stage.Clock.Time * (Quick ? 6 : 1.5));
            for (var i = 0; i < Count; i++)
            {
                if (!All && (i + beat) % 2 != 0) continue;
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / Count);
                var at = new Vec2(sin, cos) * Radius;
                to.Picture("ui/glow", new(at - (32, 32), (64, 64)), Color.White);
                to.Picture("ui/dot", new(at - (9, 9), (18, 18)), "#fffdf0");
            }
        }
    }
}
