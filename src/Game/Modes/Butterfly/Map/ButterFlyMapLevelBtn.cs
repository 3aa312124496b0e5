namespace Quillet.Game;

/// <summary>A level of a garden: won, the newest, or still closed.</summary>
public sealed class ButterFlyMapLevelBtn : Button
{
    private const string Won = "#54c271", New = "#ffb02e", Closed = "#8a9bb0";

    private readonly Panel body;
    private readonly Label number;
    private readonly int level;

    public ButterFlyMapLevelBtn(int level, Action click)
    {
        this.level = level;
        (Name, Size, Sound, Click) = ($"Level {level + 1}", (104, 104), "", click);
        Add(new Panel { Picture = "ui/node-ring", Size = (112, 112) });
        body = Add(new Panel { Picture = "ui/node-body", Size = (80, 80) });
        number = Add(new Label { Text = $"{level + 1}", TextSize = 40 });
    }

    /// <param name="newest">The level that is to be won.</param>
    public void Show(int newest)
    {
        body.Color = level < newest ? Won : level == newest ? New : Closed;
        Alpha = level > newest ? 0.8f : 1;
    }
}
