using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>How far a record is, at a glance.</summary>
public sealed class SaveView : Column
{
    private const float Room = 252;

    private readonly Label date, level, score, coins, hints, butterflies, postcards;
    private readonly Panel crown = new("Ahead") { Picture = "ui/icon-crown", Size = (60, 60), Anchor = Top, Y = 14, OutOfLayout = true, Active = false };

    /// <param name="name">The names of its labels begin with it.</param>
    public SaveView(string name, string title)
    {
        (Name, Picture, Width, FitHeight, Spacing, Padding) = (name, "ui/panel-cream", Room, true, 8, (10, 34, 10, 26));
        Add(new Label
        {
            Text = title, TextSize = Theme.Small + 2, Color = Theme.Ink, Size = (Room - 24, 34), MinTextSize = Theme.Small - 4,
            Active = title != "",
        });
        date = Add(new Label(name + "SyncDateTime") { TextSize = Theme.Small - 2, Color = Theme.SoftInk });
        Add(new Label { Text = "Level", TextSize = Theme.Small, Color = Theme.SoftInk });
        level = Add(new Label(name + "Level") { TextSize = 64, Color = Theme.Ink });
        score = Line("Score", "ui/icon-star");
        coins = Line("Coin", "ui/icon-coin");
        hints = Line("Hints", "ui/icon-hint");
        butterflies = Line("ButterflyLevel", "ui/icon-butterfly");
        postcards = Line("Postcards", "ui/icon-postcard");
        Add(crown);
    }

    /// <param name="day">Left out where it is of no interest.</param>
    /// <param name="isAhead">Whether it wears the crown.</param>
    public void Show(SyncData record, DateTime? day, bool isAhead)
    {
        date.Active = day is not null;
        date.Text = day?.ToString("d", Stage.PlayerCulture) ?? "";
        (level.Text, score.Text) = ($"{record.ClassicAbsUnlockedLevel():N0}", $"{record.UserScore:N0}");
        (coins.Text, hints.Text) = ($"{record.Coin:N0}", $"{(long)record.Hint1 + record.Hint2 + record.Hint3:N0}");
        (butterflies.Text, postcards.Text) = ($"{record.ButterflyAllUnlockLevelCount():N0}", $"{record.PigLevel:N0}");
        crown.Active = isAhead;
        Picture = isAhead ? "ui/panel-blue" : "ui/panel-cream";
    }

    private Label Line(string name, Picture icon)
    {
        var label = new Label(Name + name)
        {
            TextSize = Theme.Body, Color = Theme.Ink, Align = Engine.Align.Left, Size = (130, 40), MinTextSize = Theme.Small - 4,
        };
        Add(new Row { Size = (Room - 30, 44), Spacing = 12, Children = [new Panel { Picture = icon, Size = (38, 38) }, label] });
        return label;
    }
}
