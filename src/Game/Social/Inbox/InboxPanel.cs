using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The player's inbox. It contains rewards of the weekly ranking, gifts from friends, and rewards for invited friends. The player's profile is at the
/// top, or an invitation to sign in.
/// </summary>
public sealed class InboxPanel() : CardPanel("Inbox", Theme.Purple)
{
    /// <summary>How many cards are created per frame. Long lists are spread over several frames.</summary>
    private const int CardsPerFrame = 2;

    private readonly Column profile = new() { Name = "Who", FitWidth = true, FitHeight = true };
    private readonly Column cards = new() { Name = "Cards", FitWidth = true, FitHeight = true, Spacing = 16 };
    private readonly Column bottom = new() { Name = "Last", FitWidth = true, FitHeight = true, Spacing = 16 };

    /// <summary>
    /// The visible cards. The key is the reward on the card, or the ids of its gifts. Cards aren't updated, so the key must contain everything that they show.
    /// </summary>
    private readonly Dictionary<object, InboxCard> cardsByKey = [];

    private Coroutine? updateRoutine;

    private static FriendGifts Gifts => Data.FireBaseData.FriendGifts;
    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static List<Gift> RankingRewards => Data.FireBaseData.giftList;

    public static Node Create() => new InboxPanel().CreateNode();

    protected override void OnCreate()
    {
        ReportDataManager.InBoxClick();
        InboxStatus.HasSeenInbox = true;
        foreach (var part in (Node[])[profile, cards, bottom]) Card.Rows.Add(part);
        ShowAll();
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, ShowAll);
        EventDispatcher.AddEventListener(GlobalEvents.InboxChanged, StartUpdate);
    }

    private void ShowAll()
    {
        profile.DestroyChildrenNow();
        profile.Add<Node>(Manager.IsFacebookLoggedIn() ? new ProfileButton() : new FBLoginPanel());
        StartUpdate();
    }

    private void StartUpdate()
    {
        updateRoutine?.Stop();
        updateRoutine = StartCoroutine(UpdateCards());
    }

    /// <summary>Adds and removes cards to match the current gifts and rewards. Adds only a few per frame, so that long lists cause no delay.</summary>
    private IEnumerator<Wait> UpdateCards()
    {
        var giftsBySender = Gifts.Unclaimed.GroupBy(static gift => gift.fromfbid).Select(static gifts => gifts.ToList()).ToList();
        List<(object Key, Func<InboxCard> Create)> contents = [.. GetRewardCards(), .. giftsBySender.Select(GetGiftCard)];
        RemoveCardsExcept(contents.Select(static content => content.Key));
        UpdateBottom(giftsBySender.Sum(static gifts => gifts.Count));
        var createdCount = 0;
        for (var i = 0; i < contents.Count; i++)
        {
            var (key, create) = contents[i];
            if (cardsByKey.TryGetValue(key, out var existing))
            {
                // The card was disabled when the player clicked it. If the service didn't respond, the player can try again.
                existing.Interactable = true;
                continue;
            }
            var card = create();
            cardsByKey[key] = card;
            card.SetParent(cards, keepWorldPosition: false, i);
            createdCount++;
            if (createdCount % CardsPerFrame == 0) yield return Wait.Frame;
        }
    }

    private void RemoveCardsExcept(IEnumerable<object> keys)
    {
        foreach (var removedKey in cardsByKey.Keys.Except(keys).ToList())
        {
            cardsByKey[removedKey].DestroyNow();
            cardsByKey.Remove(removedKey);
        }
    }

    private static IEnumerable<(object Key, Func<InboxCard> Create)> GetRewardCards()
    {
        foreach (var reward in RankingRewards)
        {
            if (Prize.Parse(reward.RankRewardGifts) is [var prize, ..]) yield return (reward, () => CreateRewardCard(reward, prize));
        }
    }

    private static InboxCard CreateRewardCard(Gift reward, Prize prize)
    {
        var card = new InboxRankPanelItem(prize, () => ClaimReward(reward, prize));
        ReportDataManager.GiveGift(RankRewardStep.ShownInInbox);
        return card;
    }

    private (object Key, Func<InboxCard> Create) GetGiftCard(List<Gift> gifts)
    {
        var ids = string.Join(' ', gifts.Select(static gift => gift.id));
        return (ids, () => new InBoxItem(gifts, card => ClaimGifts(card, card.Gifts)));
    }

    /// <summary>Updates the button that collects all gifts, and the area below the cards.</summary>
    private void UpdateBottom(int giftCount)
    {
        bottom.DestroyChildrenNow();
        // The button is in the footer, so that it stays visible below a long list.
        if (giftCount == 0) Card.Footer = null;
        else if (Card.Footer is not PriceButton { Interactable: true } collectAll) Card.Footer = CreateCollectAllButton(giftCount);
        else collectAll.Coins = giftCount * FriendGifts.CoinsPerGift;
        if (!Manager.IsFacebookLoggedIn()) return;
        var isEmpty = giftCount + RankingRewards.Count == 0 && !InviteSuccessGift.IsAvailable;
        if (isEmpty) AddEmptyView();
        bottom.Add(new InviteSuccessGift(FlyCoins));
    }

    private void AddEmptyView()
    {
        var isLoaded = Manager.FacebookFriendGiftLoad;
        bottom.Add(new Panel { Picture = "ui/icon-mailbox", Size = (120, 120) });
        bottom.Add(new Label
        {
            Text = isLoaded ? "Nothing new. Friends send gifts now and then." : "No answer. Try again later.",
            TextSize = Theme.Small, Color = Theme.SoftInk, Size = (TallCard.InnerWidth, 44),
        });
        bottom.Add(new Button(Theme.Green, "Invite friends")
        {
            Name = "Invite", Click = static () => DialogController.Instance?.ShowDialog(DialogType.InviteFriends),
        });
    }

    private Button CreateCollectAllButton(int giftCount)
    {
        var button = new PriceButton(Theme.Green, "Collect gifts", giftCount * FriendGifts.CoinsPerGift) { Name = "CollectAll", Width = 500 };
        button.Click = () => ClaimGifts(button, Gifts.Unclaimed);
        return button;
    }

    /// <param name="source">The card or button that the player has clicked. It is disabled until the service responds.</param>
    private void ClaimGifts(Node source, IReadOnlyList<Gift> gifts)
    {
        Sound.Instance?.PlayButton(Sound.Button.Default);
        if (AppFacade.Instance.GetDataSyncManager.PromptForChoice()) return;
        source.Interactable = false;
        Gifts.Claim(gifts, coins =>
        {
            EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
            if (coins is null) OneTimeRewards.ShowFailure(ClaimResult.NoResponse);
            else if (coins == 0) OneTimeRewards.ShowFailure(ClaimResult.AlreadyClaimed);
            else if (this.Exists()) FlyCoins(Card, coins.Value);
        });
    }

    private static void ClaimReward(Gift reward, Prize prize)
    {
        if (AppFacade.Instance.GetDataSyncManager.PromptForChoice()) return;
        var wasUnclaimed = RankingRewards.Remove(reward);
        if (!wasUnclaimed) return;
        Data.FireBaseData.SaveGiftList();
        Prize.Give(PropStatisticsData.RewardLocation.activity_rankreward, prize);
        EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
        foreach (var (kind, count) in CUtils.GetRewardDictionary(reward.RankRewardGifts))
        {
            ReportDataManager.RankGetGift(kind, $"{count}");
            var dialogData = new DialogData { RewarDictionary = new() { [$"{kind}"] = count }, RewardDes = "Ranking reward" };
            DialogController.Instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK, dialogData);
        }
    }

    /// <summary>Animates coins that fly to the balance. They are already credited.</summary>
    private void FlyCoins(Node from, int coins) => Node.AddComponent(new CoinFlight(coins)).Fly(from);
}
