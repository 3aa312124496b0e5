namespace Quillet.Game;

/// <summary>The picture of the <see cref="LuckyWheel"/>: a disc with the prizes, a pointer at its top, and lamps on its rim.</summary>
internal sealed class LuckyWheelView : Node
{
    /// <summary>The angle of a sector of the wheel in degrees.</summary>
    public const float SectorAngle = 45;

    /// <summary>The part of the wheel that turns.</summary>
    private readonly Panel disc = new("Disc") { Picture = "gifts/disc", Size = (536, 536) };

    private readonly WheelPointer pointer = new();
    private readonly WheelLamps lamps = new() { Size = (624, 624) };

    public LuckyWheelView()
    {
        Name = "Wheel";
        Add(new Panel { Picture = "gifts/rim", Size = (720, 720) });
        Add(disc);
        Add(new Panel { Picture = "gifts/hub", Size = (536, 536) });
        Add(lamps);
        Add(pointer);
    }

    /// <summary>The rotation of the disc in degrees. It decreases while the wheel turns clockwise.</summary>
    public float Angle { get => disc.Rotation; set => disc.Rotation = value; }

    public void ShowSectors(LuckyWheel wheel)
    {
        for (var i = 0; i < LuckyWheel.Sectors.Count; i++) disc.Add(CreateSectorLabel(i, wheel[i]));
    }

    /// <summary>Lets the lamps blink faster. Called when the wheel begins to turn.</summary>
    public void SpeedUpLamps() => lamps.IsFast = true;

    /// <summary>Tilts the pointer to match the present <see cref="Angle"/>.</summary>
    public void UpdatePointer() => pointer.Tilt(Angle);

    /// <summary>Covers the disc with a plate that shows the prize.</summary>
    public void ShowPrize(Prize prize)
    {
        lamps.IsFast = false;
        lamps.AreAllLit = true;
        var confetti = new Particles
        {
            Picture = "ui/confetti", Size = (80, 80), Lifetime = (1, 1.8f), Speed = (260, 620), ParticleSize = (16, 26), Gravity = (0, -520), Drag = 1,
            Tumble = (1, 3), Spin = (-200, 200), Tints = [Theme.Coral, Theme.Gold, Theme.Green, Theme.Blue, Theme.Purple],
        };
        var plate = Add(new Node("Award")
        {
            Children = [
                new Panel { Picture = "gifts/plate", Size = (536, 536) },
                new DailySignChildGift(prize).CreateColumn(140, new() { TextSize = 60, Color = Theme.Ink }),
                confetti,
            ],
        });
        // Draws the plate in front of the disc, but behind the lamps and the pointer.
        plate.Index = lamps.Index;
        confetti.Burst(60);
        plate.Scale = Vec2.Zero;
        plate.ScaleTo(1, 0.4f).Ease(Ease.BackOut);
    }

    /// <summary>Creates the text near the outer edge of a sector. Its colour depends on the kind of prize.</summary>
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
}
