using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows how far the player is in a saved game.</summary>
public sealed class SaveView : Column
{
    private const float ViewWidth = 252;

    private readonly Label dateLabel, levelLabel, scoreLabel, coinsLabel, hintsLabel, gardensLabel, postcardsLabel;
    private readonly Panel crown = new("Ahead") { Picture = "ui/icon-crown", Size = (60, 60), Anchor = Top, Y = 14, IgnoresLayout = true, Active = false };

    /// <param name="name">The text with which the names of all labels begin.</param>
    /// <param name="title">The heading; empty for none.</param>
    public SaveView(string name, string title)
    {
        Name = name;
        Picture = "ui/panel-cream";
        Width = ViewWidth;
        FitHeight = true;
        Spacing = 8;
        Padding = (10, 34, 10, 26);
        Add(new Label
        {
            Text = title, TextSize = Theme.Small + 2, Color = Theme.Ink, Size = (ViewWidth - 24, 34), MinTextSize = Theme.Small - 4,
            Active = title != "",
        });
        dateLabel = Add(new Label(name + "SyncDateTime") { TextSize = Theme.Small - 2, Color = Theme.SoftInk });
        Add(new Label { Text = "Level", TextSize = Theme.Small, Color = Theme.SoftInk });
        levelLabel = Add(new Label(name + "Level") { TextSize = 64, Color = Theme.Ink });
        scoreLabel = AddRow("Score", "ui/icon-star");
        coinsLabel = AddRow("Coin", "ui/icon-coin");
        hintsLabel = AddRow("Hints", "ui/icon-hint");
        gardensLabel = AddRow("ButterflyLevel", "ui/icon-butterfly");
        postcardsLabel = AddRow("Postcards", "ui/icon-postcard");
        Add(crown);
    }

    /// <param name="date">When the game was saved; null to hide the date.</param>
    /// <param name="isAhead">Whether to show a crown, because this save has more progress than the other one.</param>
    public void Show(SyncData save, DateTime? date, bool isAhead)
    {
        dateLabel.Active = date is not null;
        dateLabel.Text = date?.ToString("d", Stage.PlayerCulture) ?? "";
        levelLabel.Text = $"{save.ClassicAbsUnlockedLevel():N0}";
        scoreLabel.Text = $"{save.UserScore:N0}";
        coinsLabel.Text = $"{save.Coin:N0}";
        hintsLabel.Text = $"{(long)save.Hint1 + save.Hint2 + save.Hint3:N0}";
        gardensLabel.Text = $"{save.ButterflyAllUnlockLevelCount():N0}";
        postcardsLabel.Text = $"{save.PigLevel:N0}";
        crown.Active = isAhead;
        Picture = isAhead ? "ui/panel-blue" : "ui/panel-cream";
    }

    private Label AddRow(string name, Picture icon)
    {
        var label = new Label(Name + name)
        {
            TextSize = Theme.Body, Color = Theme.Ink, Align = Engine.Align.Left, Size = (130, 40), MinTextSize = Theme.Small - 4,
        };
        Add(new Row { Size = (ViewWidth - 30, 44), Spacing = 12, Children = [new Panel { Picture = icon, Size = (38, 38) }, label] });
        return label;
    }
}
