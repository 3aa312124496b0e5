namespace Quillet.Game;

/// <summary>Explains that short words don't count as bonus words.</summary>
public sealed class DisableWordGuide : NoviceGuide
{
    public override void StartGuid()
    {
        var bonusWords = Game.Parts.BonusWords!;
        bonusWords.ShowExtraWord(true);
        Explain(bonusWords.extraWordCanvasObj, string.Format(LanguageManager.Get("No_Hand_Gui_Des"), bonusWords.DisableWord));
    }
}
