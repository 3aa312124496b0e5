namespace Quillet.Game;

/// <summary>A level of a garden: won, the newest, or still closed. They look as on the road of the map.</summary>
public sealed class ButterFlyMapLevelBtn : Button
{
    private const float Side = 108, LargeSide = 142;

    private readonly LevelGlow glow = new(LargeSide);
    private readonly Panel body = new("Body");
    private readonly Caption number;
    private readonly int level;

    public ButterFlyMapLevelBtn(int level, Action click)
    {
        this.level = level;
        (Name, Size, Click) = ($"Level {level + 1}", (Side, Side), click);
        Add(glow);
        Add(body);
        number = Add(new Caption($"{level + 1}", 42, Theme.Coral) { Y = 2 });
    }

    /// <param name="newest">The level that is to be won.</param>
    public void Show(int newest)
    {
        (body.Picture, number.Outline) = level < newest
            ? ("ui/node-passed", Theme.Coral.Dark)
            : level == newest ? ("ui/node-current", Theme.Gold.Dark) : ((Picture)"ui/node-locked", Theme.Grey.Dark);
        glow.Active = level == newest;
        body.Size = level == newest ? (LargeSide, LargeSide) : (Side, Side);
    }
}
