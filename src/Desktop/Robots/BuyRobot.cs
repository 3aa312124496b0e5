namespace Quillet.Desktop.Robots;

/// <summary>Buys the smallest pack of coins again and again, until somebody stops it.</summary>
internal sealed class BuyRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the title", static () => Privacy() is not null || Stage.World.FindDeep("Play") is Button play && Picking.FrontMost(Place(play)) == play));
        if (Privacy() is { } agree) yield return Wait.For(Tap(agree));
        while (true)
        {
            PurchaserManager.Buy(AppFacade.Instance.GetDataManager.BusinessData.ConfigData.IapStore!.GetIapItemById("quillet.coins.1")!);
            var buy = Stage.Kept.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!;
            yield return Wait.For(Expect("the till", () => Picking.FrontMost(Place(buy)) == buy));
            yield return Wait.For(Tap(buy));
            yield return Wait.For(Expect("the end of the purchase", static () => !PurchaserManager.IsBuying));
            Say("bought");
        }
    }
}
