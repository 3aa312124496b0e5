using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A player in a ranking. Each time it shows somebody it sets all that it shows.</summary>
public abstract class RankRow : Node
{
    public const float RowHeight = 84;

    /// <summary>Of the first three, with the colour of the number on them.</summary>
    public static readonly (string Metal, Color Ink)[] Medals = [("gold", "#7a3f06"), ("silver", "#3f4e61"), ("bronze", "#6b3210")];
    private static readonly Color Brown = "#94500a", Gold = "#5f3307";

    private readonly Panel ground = new() { Anchor = Fill };
    private readonly Panel medal = new("Medal") { Picture = "ui/disc-white", Size = (56, 56), Anchor = Left, X = 38 }, metal = new() { Size = (46, 46) };
    private readonly Label place = new("Place") { TextSize = 30, Anchor = Left, X = 38, Size = (64, 40), MinTextSize = 18 };
    private readonly Photo photo = new(62) { Anchor = Left, X = 116 };
    private readonly Label name = new("Name")
    {
        TextSize = 30, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (174, 17), Size = (230, 40), MinTextSize = 18,
    };
    private readonly Label score =
        new("Score") { TextSize = 25, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (206, -19), Size = (180, 34) };

    /// <param name="width">Of what it shows. It can be wider itself.</param>
    protected RankRow(float width)
    {
        (Name, Size) = ("Row", (width, RowHeight));
        medal.Add(metal);
        Content.Width = width;
        Add(ground);
        Add(Content);
        foreach (var part in (Node[])[medal, place, photo, name, score]) Content.Add(part);
        Content.Add(new Panel { Picture = "ui/icon-glowing-star", Size = (30, 30), Anchor = Left, Position = (188, -19) });
    }

    /// <summary>It lies below the list, in gold, for as long as the player's row there isn't seen.</summary>
    public bool IsPinned { get; init; }

    protected Node Content { get; } = new("Content") { Height = RowHeight };

    /// <param name="rank">From 1 on.</param>
    protected void Show(int rank, string who, int points, string picture, bool isComputer, bool isSelf)
    {
        ground.Picture = IsPinned ? Theme.Gold.Button : "ui/row";
        ground.Color = IsPinned ? Color.White : isSelf ? "#ffd768" : "#fff0d2";
        medal.Active = rank <= Medals.Length;
        if (medal.Active) metal.Picture = $"ui/disc-{Medals[rank - 1].Metal}";
        place.SetNumber(rank, "N0");
        place.Color = medal.Active ? Medals[rank - 1].Ink : isSelf ? Gold : Theme.Ink;
        photo.Picture = $"ui/disc-{(medal.Active ? Medals[rank - 1].Metal : "white")}";
        (photo.url, photo.IsComputer) = (picture, isComputer);
        (name.Text, name.Color) = (isSelf ? "You" : who, isSelf ? Gold : Theme.Ink);
        score.SetNumber(points, "N0");
        score.Color = isSelf ? Gold : Brown;
    }

    protected static Button CreateActionButton(string text, Tone tone, Picture? icon = null)
    {
        var button = new Button { Name = text, Picture = tone.Small, Size = (148, 70), Anchor = Right, X = -88, Active = false };
        button.Add(new Caption(text, Theme.Small + 2, tone) { Position = (icon is null ? 0 : -18, 2) });
        if (icon is not null) button.Add(new Panel { Picture = icon, Size = (34, 34), Position = (38, 2) });
        return button;
    }
}
