namespace Quillet.Desktop.Robots;

/// <summary>Buys the smallest pack of coins again and again, until the game is closed or killed.</summary>
internal sealed class BuyRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        // A new player has to accept the privacy policy first. Repeat the tap, because it can get lost while a scene loads.
        while (Stage.Scenes.Active is "" or SceneNames.Init)
            yield return FindPrivacyButton() is { } agree ? Wait.For(Tap(agree)) : Wait.Frame;
        while (true)
        {
            yield return Wait.For(Buy("quillet.coins.1"));
            // After two frames, the purchase is stored on the disk.
            for (var frame = 0; frame < 2; frame++) yield return Wait.Frame;
            Print("bought");
        }
    }
}
