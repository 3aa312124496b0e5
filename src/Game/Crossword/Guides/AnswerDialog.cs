namespace Quillet.Game;

/// <summary>Gives away a word of the newest level, to players who came back because a reminder promised one.</summary>
public sealed class AnswerDialog : Dialog
{
    private readonly Label answerText = new() { TextSize = 72, Color = Theme.Coral, LetterSpacing = 6, Size = (Card.InnerWidth, 90), MinTextSize = Theme.Body };

    /// <summary>The first word that still has hidden letters; empty when there is none.</summary>
    public static string CalculateAnAnswer()
    {
        if (LoadLevel() is not { Answers: { Count: > 0 } answers }) return "";
        var progress = Data.LevelData.LevelProgress;
        return progress.Length < answers.Count ? answers[0] : answers.ElementAtOrDefault(Array.FindIndex(progress, static word => word.Contains('0'))) ?? "";
    }

    protected override Node CreateView() => new Card("A word for you")
    {
        Close = ClickClose,
        Children = [
            new Paragraph("Your level is waiting. This word is in it:"),
            answerText,
            new Button(Theme.Green, "Thanks!") { Click = Claim },
        ],
    };

    public void Claim() => ClickClose();

    protected override void OnStart()
    {
        answerText.Text = CalculateAnAnswer();
        if (answerText.Text == "") Close();
    }

    private static GameLevel? LoadLevel()
    {
        var at = Data.LevelData;
        if (at.HasPassAllLevel()) return null;
        var loaded = Data.WordData.GameNormalSubWorld;
        return loaded?.index == at.UnlockedWorld * Const.NUM_SUBWORLD + at.UnlockedSubWorld + 1
            ? loaded.GetGameLevel(at.UnlockedLevel)
            : LevelAssetLoadUtils.GetLevel(at.UnlockedWorld, at.UnlockedSubWorld, at.UnlockedLevel);
    }
}
