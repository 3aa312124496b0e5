using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Base class for rows of a ranking. The list reuses its rows, so each call of <c>Show</c> must set everything that is visible.</summary>
public abstract class RankRow : Node
{
    public const float RowHeight = 84;

    /// <summary>The medals for ranks 1 to 3, and the colours of the numbers on them.</summary>
    public static readonly (string Metal, Color Ink)[] Medals = [("gold", "#7a3f06"), ("silver", "#3f4e61"), ("bronze", "#6b3210")];

    private static readonly Color ScoreColor = "#94500a", OwnTextColor = "#5f3307";

    private readonly Panel background = new() { Anchor = Fill };
    private readonly Panel medalRim = new("Medal") { Picture = "ui/disc-white", Size = (56, 56), Anchor = Left, X = 38 };
    private readonly Panel medalFace = new() { Size = (46, 46) };
    private readonly Label rankLabel = new("Place") { TextSize = 30, Anchor = Left, X = 38, Size = (64, 40), MinTextSize = 18 };
    private readonly Photo photo = new(62) { Anchor = Left, X = 116 };
    private readonly Label nameLabel = new("Name")
    {
        TextSize = 30, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (174, 17), Size = (230, 40), MinTextSize = 18,
    };
    private readonly Label scoreLabel = new("Score")
    {
        TextSize = 25, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (206, -19), Size = (180, 34),
    };

    /// <param name="width">The width of the content. The row itself can be wider.</param>
    protected RankRow(float width)
    {
        Name = "Row";
        Size = (width, RowHeight);
        medalRim.Add(medalFace);
        Content.Width = width;
        Add(background);
        Add(Content);
        foreach (var part in (Node[])[medalRim, rankLabel, photo, nameLabel, scoreLabel]) Content.Add(part);
        Content.Add(new Panel { Picture = "ui/icon-glowing-star", Size = (30, 30), Anchor = Left, Position = (188, -19) });
    }

    /// <summary>Whether this is the golden row below the list. It shows the player's rank while their own row isn't visible.</summary>
    public bool IsPinned { get; init; }

    protected Node Content { get; } = new("Content") { Height = RowHeight };

    /// <param name="rank">The player's rank, counted from 1.</param>
    protected void Show(int rank, string playerName, int points, string picture, bool isComputer, bool isSelf)
    {
        var rowColor = isSelf ? "#ffd768" : "#fff0d2";
        background.Picture = IsPinned ? Theme.Gold.Button : "ui/row";
        background.Color = IsPinned ? Color.White : rowColor;

        var textColor = isSelf ? OwnTextColor : Theme.Ink;
        var hasMedal = rank <= Medals.Length;
        var (metal, rankColor) = hasMedal ? Medals[rank - 1] : ("white", textColor);

        medalRim.Active = hasMedal;
        medalFace.Picture = $"ui/disc-{metal}";
        rankLabel.SetNumber(rank, "N0");
        rankLabel.Color = rankColor;

        photo.Picture = $"ui/disc-{metal}";
        photo.PictureName = picture;
        photo.IsComputer = isComputer;
        nameLabel.Text = isSelf ? "You" : playerName;
        nameLabel.Color = textColor;
        scoreLabel.SetNumber(points, "N0");
        scoreLabel.Color = isSelf ? OwnTextColor : ScoreColor;
    }

    protected void Show(int rank, FBFriendItem friend, bool isSelf)
    {
        var isComputer = ComputerFriend.FindNumber(friend.id) is not null;
        Show(rank, PlayerAppearance.CleanName(friend.name), friend.GetScore(), friend.photoUrl, isComputer, isSelf);
    }

    protected static Button CreateActionButton(string text, Tone tone, Picture? icon = null)
    {
        var button = new Button { Name = text, Picture = tone.Small, Size = (148, 70), Anchor = Right, X = -88, Active = false };
        button.Add(new Caption(text, Theme.Small + 2, tone) { Position = (icon is null ? 0 : -18, 2) });
        if (icon is not null) button.Add(new Panel { Picture = icon, Size = (34, 34), Position = (38, 2) });
        return button;
    }
}
