using static Quillet.Engine.Anchor;

namespace Quillet.Game;

// The appearance of the lucky wheel's dialog. The other file of this class decides how the wheel turns and stops.
public sealed partial class DailySignGiftWheelDialog
{
    private const float WheelY = 18;

    /// <summary>The part of the wheel that turns.</summary>
    private readonly Panel disc = new("Disc") { Picture = "gifts/disc", Size = (536, 536) };

    private readonly Panel pointer = new("Hand") { Picture = "gifts/hand", Size = (180, 180), Y = 316 };
    private readonly Button stopButton = new(Theme.Green, "Stop", 52) { Name = "Stop", Anchor = Bottom, Y = 196, Active = false };
    private readonly Button collectButton = new(Theme.Green, "Collect") { Name = "Collect", Anchor = Bottom, Y = 196, Active = false };
    private readonly Lamps lamps = new() { Size = (624, 624) };
    private readonly Node wheel = new("Wheel") { Y = WheelY };
    private CoinFlight? coinFlight;

    /// <summary>The backdrop is darker than in other dialogs, so that the wheel's lamps seem to shine.</summary>
    protected override Color BackdropColor => "#121843de";

    protected override Node? CreateView()
    {
        if (spin is null) return null;
        for (var i = 0; i < LuckyWheel.Sectors.Count; i++) disc.Add(CreateSectorLabel(i, spin.Wheel[i]));
        var rim = new Panel { Picture = "gifts/rim", Size = (720, 720) };
        var hub = new Panel { Picture = "gifts/hub", Size = (536, 536) };
        foreach (var part in (Node[])[rim, disc, hub, lamps, pointer]) wheel.Add(part);
        stopButton.Click = Once(Stop);
        collectButton.Click = Once(Collect);
        return new Node("LuckyWheel")
        {
            Size = (720, 1280),
            Children = [
                new Panel { Picture = "ui/rays", Size = (1600, 1600), Y = WheelY, Alpha = 0.2f },
                new Panel { Picture = "ui/glow", Color = "#ffb45e", Size = (1000, 1000), Y = WheelY, Alpha = 0.5f },
                wheel,
                new Ribbon("Lucky wheel", Theme.Coral) { Anchor = Top, Y = -166, Width = 544 },
                stopButton, collectButton,
            ],
        };
    }

    /// <summary>Creates the text near the outer edge of a sector of the lucky wheel. Its colour depends on the kind of prize.</summary>
    private static Node CreateSectorLabel(int sector, Prize prize)
    {
        var text = new DailySignChildGift(prize).Text;
        var label = prize.Kind == PrizeKind.Coins
            ? new Label { Text = text, TextSize = 44, Color = "#8a4a10" }
            : new Caption(text, prize.Kind.IsHalfPrice ? 36 : 44, Theme.Coral);
        label.Y = 226;
        var spoke = new Node($"Sector{sector}") { Rotation = -SectorAngle * sector, Children = [label] };
        if (prize.Kind.IsHalfPrice) spoke.Add(DailySignChildGift.CreateHalfPriceTag(1)).Position = (0, 116);
        return spoke;
    }

    /// <summary>Tilts the pointer at the top of the lucky wheel. Each peg that passes pushes the pointer aside, and then it falls back.</summary>
    private void UpdatePointer()
    {
        // Angles in degrees. A peg on the wheel's rim pushes the pointer while the peg is less than touchAngle away from the top of the wheel.
        const float touchAngle = 7, pushAngle = 2 * touchAngle, maxTilt = 22, tiltLostPerDegree = 5;
        // Two whole turns are added so that the remainder below can't be negative.
        const float twoTurns = 720;
        var turnedSinceTouch = (twoTurns + SectorAngle / 2 + touchAngle - disc.Rotation) % SectorAngle;
        var isPushed = turnedSinceTouch <= pushAngle;
        if (isPushed) pointer.Rotation = turnedSinceTouch / pushAngle * maxTilt;
        else pointer.Rotation = Math.Max(maxTilt - (turnedSinceTouch - pushAngle) * tiltLostPerDegree, 0);
    }

    /// <summary>Covers the wheel with a plate that shows the prize.</summary>
    private void ShowAward()
    {
        lamps.IsFast = false;
        lamps.AreAllLit = true;
        var prize = spin!.Prize;
        var award = wheel.Add(new Node("Award")
        {
            Children = [
                new Panel { Picture = "gifts/plate", Size = (536, 536) },
                new DailySignChildGift(prize).CreateColumn(140, new() { TextSize = 60, Color = Theme.Ink }),
                new Particles
                {
                    Picture = "ui/confetti", Size = (80, 80), Lifetime = (1, 1.8f), Speed = (260, 620), ParticleSize = (16, 26), Gravity = (0, -520), Drag = 1,
                    Tumble = (1, 3), Spin = (-200, 200), Tints = [Theme.Coral, Theme.Gold, Theme.Green, Theme.Blue, Theme.Purple],
                },
            ],
        });
        // Draws the prize in front of the wheel's disc, but behind the lamps and the pointer.
        award.Index = lamps.Index;
        award.FindDeep<Particles>()!.Burst(60);
        award.Scale = Vec2.Zero;
        award.ScaleTo(1, 0.4f).Ease(Ease.BackOut);
        collectButton.Active = true;
    }

    private void Collect()
    {
        PlayButton();
        collectButton.FadeTo(0, 0.15f);
        coinFlight!.Fly(wheel, Close);
    }

    /// <summary>The lamps on the rim of the lucky wheel. They blink, faster while the wheel turns. While the prize is shown, all lamps are lit.</summary>
    private sealed class Lamps : Node
    {
        private const int Count = 16;
        private const float Radius = 292, GlowSize = 64, DotSize = 18;

        /// <summary>How many times a second the lamps switch on or off.</summary>
        private const double BlinkRate = 1.5, FastBlinkRate = 6;

        public bool IsFast { get; set; }
        public bool AreAllLit { get; set; }

        protected override void Draw(Painter painter, Vec2 size)
        {
            var blinkCount = (int)(Stage.Clock.Time * (IsFast ? FastBlinkRate : BlinkRate));
            for (var i = 0; i < Count; i++)
            {
                var isLit = AreAllLit || (i + blinkCount) % 2 == 0;
                if (!isLit) continue;
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / Count);
                var centre = new Vec2(sin, cos) * Radius;
                painter.DrawPicture("ui/glow", GetSquare(centre, GlowSize), Color.White);
                painter.DrawPicture("ui/dot", GetSquare(centre, DotSize), "#fffdf0");
            }
        }

        private static Rect GetSquare(Vec2 centre, float size) => new(centre - (size / 2, size / 2), (size, size));
    }
}
