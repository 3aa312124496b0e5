namespace Quillet.Game;

/// <summary>Reveals a word of the newest level to players who return to the game, because a reminder has promised them this word.</summary>
public sealed class AnswerDialog : Dialog
{
    private readonly Label answerText = new()
    {
        TextSize = 72, Color = Theme.Coral, LetterSpacing = 6, Size = (Card.InnerWidth, 90), MinTextSize = Theme.Body,
    };

    /// <summary>
    /// Returns the first word of the newest level that still has hidden letters; empty if there is none. Letters below coins don't count as hidden.
    /// </summary>
    public static string CalculateAnAnswer()
    {
        if (FindNewestLevel() is not { Answers: { Count: > 0 } answers }) return "";
        var progress = Data.LevelData.LevelProgress;
        // If no progress is saved, the player hasn't started the level yet.
        if (progress.Length < answers.Count) return answers[0];
        var unfinishedIndex = Array.FindIndex(progress, static word => word.Contains(ClassicGame.HiddenLetter));
        return answers.ElementAtOrDefault(unfinishedIndex) ?? "";
    }

    protected override Node CreateView() => new Card("A word for you")
    {
        Close = ClickClose,
        Children = [
            new Paragraph("Your level is waiting. This word is in it:"),
            answerText,
            new Button(Theme.Green, "Thanks!") { Click = ClickClose },
        ],
    };

    protected override void OnStart()
    {
        answerText.Text = CalculateAnAnswer();
        if (answerText.Text == "") Close();
    }

    /// <summary>Returns the newest level; null if the player has won all levels.</summary>
    private static GameLevel? FindNewestLevel()
    {
        var player = Data.LevelData;
        if (player.HasPassAllLevel()) return null;
        var subWorldNumber = player.UnlockedWorld * Const.NUM_SUBWORLD + player.UnlockedSubWorld + 1;
        var loadedSubWorld = Data.WordData.GameNormalSubWorld;
        return loadedSubWorld?.Number == subWorldNumber
            ? loadedSubWorld.GetGameLevel(player.UnlockedLevel)
            : LevelAssetLoadUtils.GetLevel(player.UnlockedWorld, player.UnlockedSubWorld, player.UnlockedLevel);
    }
}
