using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A row of the tournament's ranking. The player's own row is golden. A click on it opens the dialog in which the name can be changed.</summary>
public sealed class WeekRankItem : Button
{
    public const float RowHeight = 84;

    private const float RowWidth = 592, GoldBorder = 8;

    /// <summary>The left end of the name, and the heights of the name and of the reward below it.</summary>
    private const float NameX = 174, NameY = 17, RewardY = -20;

    private readonly Label name = new("Name")
    {
        TextSize = 32, MinTextSize = 20, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (NameX, NameY), Size = (230, 40),
    };

    private readonly Panel editIcon = new("Pencil") { Picture = "ui/edit", Color = OwnRowColor.Fade(0.6f), Size = (26, 26), Anchor = Left };

    /// <param name="scale">The scale of the row's content. The copy of the player's row below the list is larger than the other rows.</param>
    public WeekRankItem(RankPlayer player, float scale = 1)
    {
        IsOwnRow = player.DeviceID == WeekendRankManager.DeviceId;
        var textColor = IsOwnRow ? OwnRowColor : Theme.Ink;
        Name = "Row";
        Size = (RowWidth, RowHeight);
        Interactable = IsOwnRow;
        Touchable = IsOwnRow;
        if (IsOwnRow) Click = ChangeName;

        Add(CreateBackground(scale));
        var row = Add(new Node("Content") { Size = (RowWidth, RowHeight), Y = IsOwnRow ? 3 : 1, Scale = (scale, scale) });
        row.Add(new Label { Text = $"{player.Rank}", TextSize = 32, Color = textColor, Anchor = Left, X = 40 });
        row.Add(new Portrait(player, 66) { Anchor = Left, X = 116 });
        row.Add(name);
        name.Color = textColor;
        if (IsOwnRow) name.Add(editIcon);
        AddReward(row, TournamentAppearance.Current.GetReward(player));
        AddStars(row, player.Star, textColor);
        ShowName(player.UserName);
    }

    public bool IsOwnRow { get; }

    private static Color OwnRowColor => "#5f3307";

    public void ShowName(string? text)
    {
        name.Text = text ?? "";
        editIcon.X = Math.Min(name.TextExtent.X, name.Width) + 22;
    }

    private Panel CreateBackground(float scale) => IsOwnRow
        ? new() { Picture = Theme.Gold.Button, Size = (RowWidth * scale + GoldBorder * 2, (RowHeight + 4) * scale + GoldBorder * 2) }
        : new() { Picture = "ui/row", Color = "#fff0d2", Anchor = Anchor.Fill };

    /// <summary>Shows below the name how many coins the player gets for the rank. Without a reward, the name moves to the middle of the row.</summary>
    private void AddReward(Node row, int coins)
    {
        if (coins <= 0)
        {
            name.Y = 0;
            return;
        }
        var color = IsOwnRow ? OwnRowColor : "#94500a";
        row.Add(new Panel
        {
            Picture = "ui/dot", Color = "#fff6dc", Size = (30, 30), Anchor = Left, Position = (NameX + 13, RewardY),
            Children = [new Panel { Picture = "ui/icon-coin", Size = (26, 26) }],
        });
        row.Add(new Label { Text = $"{coins:N0}", TextSize = 25, Color = color, Align = Align.Left, Anchor = Left, Position = (NameX + 32, RewardY) });
    }

    private void AddStars(Node row, int stars, Color color)
    {
        if (IsOwnRow) row.Add(new Panel { Picture = "ui/pill", Color = "#fff6dc", Size = (150, 58), Anchor = Right, X = -84 });
        row.Add(new Panel { Picture = TournamentAppearance.Current.Star, Size = (44, 44), Anchor = Right, X = -122 });
        row.Add(new Label
        {
            Text = $"{stars:N0}", TextSize = 36, Color = color, Align = Align.Right,
            Anchor = Right, Pivot = (1, 0.5f), X = -26, Size = (66, 50), MinTextSize = 20,
        });
    }

    private void ChangeName() => DialogController.Instance?.Open(new WeekRankChangeNameDialog(), DialogShow.OVER_CURRENT);
}
