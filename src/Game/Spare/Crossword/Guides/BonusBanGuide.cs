namespace Quillet.Game;

/// <summary>Explains that bonus words must be longer from now on.</summary>
/// <param name="increaseCount">How often the minimum length was increased.</param>
public sealed class BonusBanGuide(int increaseCount) : NoviceGuide
{
    private const int FirstBannedLength = 2;

    public override void StartGuid()
    {
        var bannedLength = increaseCount + FirstBannedLength;
        Explain(Game.ExtraWordController!.extraWordCanvasObj, string.Format(LanguageManager.Get("Guide_VaildWord_Des"), bannedLength, bannedLength + 1));
    }
}
