namespace Quillet.Desktop.Robots;

/// <summary>Buys the smallest pack of coins again and again, until the game is closed or killed.</summary>
internal sealed class BuyRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        // A new player has to accept the privacy page first. The tap is repeated, because it can be lost while a scene loads.
        while (Stage.Scenes.Active is "" or SceneNames.Init)
            yield return FindPrivacyButton() is { } agree ? Wait.For(Tap(agree)) : Wait.Frame;
        while (true)
        {
            yield return Wait.For(Buy("quillet.coins.1"));
            // The purchase is on the disk when the next frame has ended.
            for (var frame = 0; frame < 2; frame++) yield return Wait.Frame;
            Print("bought");
        }
    }
}
