/*
 * Sends gifts to the player, then collects them through the inbox and compares the coin balance
 * with what each tap should add. Play runs the steps in order, and each one builds on the state
 * that the step before it left behind. Collect handles a single card, while the last step empties
 * the letters with one button.
 */
using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>Tests the inbox: receives gifts from three friends and two rewards, and collects them one by one and all at once.</summary>
internal sealed class InboxRobot : SocialRobot
{
    private const int Level = 42;
    private const int FriendCount = 3;

    private static FriendGifts Gifts => Social.FriendGifts;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(StartAtLevel(Level));
        // Comes before the map loads, so that no tutorial or daily gift opens over the settings
        // button.
        SkipMapTutorials();
        yield return Wait.For(GoToMap());
        yield return Wait.For(TapByName("SettingsButton"));
        yield return Wait.For(TakeDelayedScreenshot("settings"));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        yield return Wait.For(SignIn(3));
        yield return Wait.For(TakeDelayedScreenshot("empty"));

        // The first friend is listed twice, to send two gifts.
        var senders = Social.FakeFriends.Values.Take(FriendCount).Select(static friend => friend.id).ToList();
        // With three friends this sends 3 + 1 = 4 gifts, the number awaited below. It needs at
        // least one fake friend, because senders[0] throws on an empty list.
        foreach (var sender in senders.Append(senders[0])) AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(sender);
        Social.giftList.AddRange([new Gift { id = "rank1", RankRewardGifts = "0:200" }, new Gift { id = "rank2", RankRewardGifts = "1:2" }]);
        Social.SaveGiftList();
        yield return Wait.For(Expect("the gifts", static () => Gifts.Unclaimed.Count == FriendCount + 1, 60));
        yield return Wait.For(TakeDelayedScreenshot("full"));
        yield return Wait.For(Collect<InboxRankPanelItem>(200));
        // The argument is evaluated before the card is tapped, so it counts the gifts the card
        // still holds: a card with two gifts must bring twice CoinsPerGift.
        yield return Wait.For(Collect<InBoxItem>(FriendGifts.CoinsPerGift * Stage.World.FindDeep<InBoxItem>()!.Gifts.Count));
        yield return Wait.For(TakeDelayedScreenshot("one-left"));
        // Computed before the tap, while the remaining letters still count as unclaimed. The
        // reward that is left adds nothing to this sum.
        var expectedCoins = CoinBalance + FriendGifts.CoinsPerGift * Gifts.Unclaimed.Count;
        yield return Wait.For(TapByName("CollectAll"));
        yield return Wait.For(Expect("the coins", () => CoinBalance == expectedCoins));
        yield return Wait.For(TakeDelayedScreenshot("letters-gone"));
        Print($"{CoinBalance} coins, {Gifts.Unclaimed.Count} letters and {Social.giftList.Count} reward left");
    }

    /// <summary>Collects the first card of the given type from the inbox, and checks how many coins the player receives.</summary>
    private IEnumerator<Wait> Collect<T>(int coins) where T : InboxCard
    {
        var coinsBefore = CoinBalance;
        yield return Wait.For(Tap(Stage.World.FindDeep<T>()!.Find("Collect")!));
        // The balance must match exactly, so coins from any other source would keep this condition
        // from being met.
        yield return Wait.For(Expect("the coins", () => CoinBalance == coinsBefore + coins));
        yield return Wait.For(TakeScreenshot($"{typeof(T).Name}"));
        yield return Wait.For(TakeScreenshot("collected", delay: 1.5f));
        yield return Wait.For(Expect("the end of what was shown", static () => CurrentDialog is null));
        yield return Wait.Seconds(1);
    }
}
