namespace Quillet.Game;

/// <summary>Tells that from now on words have to be longer to count.</summary>
/// <param name="banNumIndex">How often the limit was raised.</param>
public sealed class BonusBanGuide(int banNumIndex) : NoviceGuide
{
    private const int Shortest = 2;

    public override void StartGuid()
    {
        var tooShort = banNumIndex + Shortest;
        Explain(Game.ExtraWordController!.extraWordCanvasObj, string.Format(LanguageManager.Get("Guide_VaildWord_Des"), tooShort, tooShort + 1));
    }
}
