using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the tournament's table. The player's own is golden, and a touch on it changes the name.</summary>
public sealed class WeekRankItem : Button
{
    public const float RowHeight = 84;

    private const float RowWidth = 592, GoldEdge = 8;

    private readonly Label name = new("Name")
    {
        TextSize = 32, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (174, 17), Size = (230, 40), MinTextSize = 20,
    };

    private readonly Panel pencil = new("Pencil") { Picture = "ui/edit", Color = Gold.Fade(0.6f), Size = (26, 26), Anchor = Left };

    /// <param name="size">How much larger than in the list.</param>
    public WeekRankItem(RankPlayer data, float size = 1)
    {
        IsCurPlayer = data.DeviceID == WeekendRankManager.DeviceId;
        var (ink, brown) = IsCurPlayer ? (Gold, Gold) : (Theme.Ink, "#94500a");
        (Name, Size) = ("Row", (RowWidth, RowHeight));
        Touchable = Interactable = IsCurPlayer;
        if (IsCurPlayer) Click = ChangeName;
        Add(IsCurPlayer
            ? new Panel { Picture = Theme.Gold.Button, Size = (RowWidth * size + GoldEdge * 2, (RowHeight + 4) * size + GoldEdge * 2) }
            : new Panel { Picture = "ui/row", Color = "#fff0d2", Anchor = Anchor.Fill });

        name.Color = ink;
        var row = Add(new Node("Content") { Size = (RowWidth, RowHeight), Y = IsCurPlayer ? 3 : 1, Scale = (size, size) });
        row.Add(new Label { Text = $"{data.Rank}", TextSize = 32, Color = ink, Anchor = Left, X = 40 });
        row.Add(new Portrait(data, 66) { Anchor = Left, X = 116 });
        row.Add(name);
        if (IsCurPlayer) name.Add(pencil);
        if (TournamentAppearance.Current.GetReward(data) is > 0 and var coins)
        {
            row.Add(new Panel
            {
                Picture = "ui/dot", Color = "#fff6dc", Size = (30, 30), Anchor = Left, Position = (187, -20),
                Children = [new Panel { Picture = "ui/icon-coin", Size = (26, 26) }],
            });
            row.Add(new Label { Text = $"{coins:N0}", TextSize = 25, Color = brown, Align = Align.Left, Anchor = Left, Position = (206, -20) });
        }
        else name.Y = 0;
        if (IsCurPlayer) row.Add(new Panel { Picture = "ui/pill", Color = "#fff6dc", Size = (150, 58), Anchor = Right, X = -84 });
        row.Add(new Panel { Picture = TournamentAppearance.Current.Star, Size = (44, 44), Anchor = Right, X = -122 });
        row.Add(new Label
        {
            Text = $"{data.Star:N0}", TextSize = 36, Color = ink, Align = Align.Right,
            Anchor = Right, Pivot = (1, 0.5f), X = -26, Size = (66, 50), MinTextSize = 20,
        });
        ShowName(data.UserName);
    }

    public bool IsCurPlayer { get; }

    private static Color Gold => "#5f3307";

    public void ShowName(string? text)
    {
        name.Text = text ?? "";
        pencil.X = Math.Min(name.TextExtent.X, name.Width) + 22;
    }

    private void ChangeName() => DialogController.instance?.Open(new WeekRankChangeNameDialog(), DialogShow.OVER_CURRENT);
}
