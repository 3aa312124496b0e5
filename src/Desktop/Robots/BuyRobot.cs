namespace Quillet.Desktop.Robots;

/// <summary>Buys the smallest pack of coins again and again, until somebody stops it.</summary>
internal sealed class BuyRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        // A new player agrees to something first. While a scene arrives, a tap can be lost.
        while (Stage.Scenes.Active is "" or SceneNames.Init)
            yield return FindPrivacyButton() is { } agree ? Wait.For(Tap(agree)) : Wait.Frame;
        while (true)
        {
            yield return Wait.For(Buy("quillet.coins.1"));
            // It is on the disk when the next frame has ended.
            for (var frame = 0; frame < 2; frame++) yield return Wait.Frame;
            Print("bought");
        }
    }
}
