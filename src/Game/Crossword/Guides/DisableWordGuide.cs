namespace Quillet.Game;

/// <summary>Tells which words are too short to count.</summary>
public sealed class DisableWordGuide : NoviceGuide
{
    public override void StartGuid()
    {
        var words = Game.ExtraWordController!;
        words.ShowExtraWord(true);
        Explain(words.extraWordCanvasObj, string.Format(LanguageManager.Get("No_Hand_Gui_Des"), words.DisableWord));
    }
}
