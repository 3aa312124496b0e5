namespace Quillet.Game;

/// <summary>Names a word of the daily puzzle for the player to swipe. The game uses <see cref="WordSliceGuide"/> instead.</summary>
public sealed class DailyWordGuide : NoviceGuide
{
    public override void StartGuid()
    {
        Board = new GuideBoard("");
        SetText(Game.FindAnUnSolvedAnswer());
    }

    public void SetText(string word) => Board?.TextLabel.Text = string.Format(LanguageManager.Get("Guide_DailyWord"), word);
}
