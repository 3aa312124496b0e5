using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Where presents wait: the ranking's rewards, the letters of friends, and a ladder for those whom one has invited. Above them stands
/// who the player is to friends, or how to become somebody.
/// </summary>
public sealed class InboxPanel() : CardPanel("Inbox", Theme.Purple)
{
    /// <summary>Cards that are made in one frame.</summary>
    private const int AtOnce = 2;

    private readonly Column who = new() { Name = "Who", FitWidth = true, FitHeight = true };
    private readonly Column cards = new() { Name = "Cards", FitWidth = true, FitHeight = true, Spacing = 16 };
    private readonly Column last = new() { Name = "Last", FitWidth = true, FitHeight = true, Spacing = 16 };
    /// <summary>By what lies in them.</summary>
    private readonly Dictionary<object, InboxCard> shown = [];
    private Coroutine? filling;

    private static FriendGifts Gifts => Data.FireBaseData.FriendGifts;
    private static List<Gift> Rewards => Data.FireBaseData.giftList;

    /// <summary>How many things wait here.</summary>
    public static int Count => Gifts.Uncollected.Count + Rewards.Count + (InviteSuccessGift.IsAvailable ? 1 : 0);

    /// <summary>What its tab says: how many things wait, or else what signing in brings, until the player has looked in.</summary>
    public static string BadgeText => Count > 0 ? $"{Count}" : LoginRewardBadge.IsAvailable && !UPlayerPrefs.GetBool(PrefKeys.HasSeenInbox, false) ? LoginRewardBadge.Text : "";

    /// <summary>
    /// From its level on, or from the first present on. Who has signed in where others play needn't wait for either: friends are found here.
    /// Once it was there it stays.
    /// </summary>
    public static bool IsUnlocked
    {
        get
        {
            if (Data.LevelData.CurrentAbsUnlockLevel >= Const.InboxUnlockLevel || UPlayerPrefs.GetBool(PrefKeys.HasSeenInbox, false)) return true;
            if (Count == 0 && (ServiceConnection.IsLocal || !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn())) return false;
            UPlayerPrefs.SetBool(PrefKeys.HasSeenInbox, true);
            return true;
        }
    }

    public static Node Create() => new InboxPanel().CreateNode();

    protected override void OnCreate()
    {
        ReportDataManager.InBoxClick();
        UPlayerPrefs.SetBool(PrefKeys.HasSeenInbox, true);
        foreach (var part in (Node[])[who, cards, last]) Card.Rows.Add(part);
        ShowAll();
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, ShowAll);
        EventDispatcher.AddEventListener(GlobalEvents.InboxChanged, Fill);
    }

    private void ShowAll()
    {
        who.DestroyChildrenNow();
        who.Add<Node>(AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() ? new OwnFace() : new FBLoginPanel());
        Fill();
    }

    private void Fill()
    {
        filling?.Stop();
        filling = StartCoroutine(FillCards());
    }

    /// <summary>A few new cards a frame, however many there are. Those that were there stay where they are.</summary>
    private IEnumerator<Wait> FillCards()
    {
        var letters = Gifts.Uncollected.GroupBy(static gift => gift.fromfbid).Select(static pile => pile.ToList()).ToList();
        var wanted = new List<(object Key, Func<InboxCard> Make)>();
        foreach (var reward in Rewards)
            if (Prize.Parse(reward.RankRewardGifts) is [var prize, ..]) wanted.Add((reward, () => new InboxRankPanelItem(prize, () => Collect(reward, prize))));
        foreach (var pile in letters)
            wanted.Add((string.Join(' ', pile.Select(static gift => gift.id)), () => new InBoxItem(pile, card => Collect(card, card.Gifts))));
        foreach (var gone in shown.Keys.Except(wanted.Select(static one => one.Key)).ToList())
        {
            shown[gone].DestroyNow();
            shown.Remove(gone);
        }
        ShowLast(letters.Sum(static pile => pile.Count));
        var made = 0;
        for (var i = 0; i < wanted.Count; i++)
        {
            var (key, make) = wanted[i];
            if (shown.TryGetValue(key, out var known))
            {
                // There was no answer for it.
                known.Interactable = true;
                continue;
            }
            (shown[key] = make()).SetParent(cards, keepPlace: false, i);
            if (++made % AtOnce == 0) yield return Wait.Frame;
        }
    }

    private void ShowLast(int letters)
    {
        last.DestroyChildrenNow();
        // In sight however many letters there are.
        if (letters == 0) Card.Footer = null;
        else if (Card.Footer is not PriceButton { Interactable: true } all) Card.Footer = CollectAll(letters);
        else all.Coins = letters * FriendGifts.CoinsPerGift;
        if (!AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn()) return;
        if (letters + Rewards.Count == 0 && !InviteSuccessGift.IsAvailable)
        {
            last.Add(new Panel { Picture = "ui/icon-mailbox", Size = (120, 120) });
            var known = AppFacade.Instance.GetFaceBookManager.FacebookFriendGiftLoad;
            last.Add(new Label
            {
                Text = known ? "Nothing new. Friends send gifts now and then." : "No answer. Try again later.",
                TextSize = Theme.Small, Color = Theme.SoftInk, Size = (TallCard.InnerWidth, 44),
            });
            last.Add(new Button(Theme.Green, "Invite friends")
            {
                Name = "Invite", Click = static () => DialogController.instance?.ShowDialog(DialogType.InviteFriends),
            });
        }
        last.Add(new InviteSuccessGift(Fly));
    }

    private Button CollectAll(int letters)
    {
        var all = new PriceButton(Theme.Green, "Collect gifts", letters * FriendGifts.CoinsPerGift) { Name = "CollectAll", Width = 500 };
        all.Click = () => Collect(all, Gifts.Uncollected);
        return all;
    }

    private void Collect(Node card, IReadOnlyList<Gift> gifts)
    {
        Sound.instance?.PlayButton(Sound.Button.Default);
        if (AppFacade.Instance.GetDataSyncManager.PromptForChoice()) return;
        card.Interactable = false;
        Gifts.Collect(gifts, coins =>
        {
            EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
            if (coins is not > 0) OneTimeRewards.ShowFailure(coins is null ? null : false);
            else if (this.Exists()) Fly(Card, coins.Value);
        });
    }

    private static void Collect(Gift reward, Prize prize)
    {
        if (AppFacade.Instance.GetDataSyncManager.PromptForChoice() || !Rewards.Remove(reward)) return;
        Data.FireBaseData.SaveGiftList();
        Prize.Give(PropStatisticsData.RewardLocation.activity_rankreward, prize);
        EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
        foreach (var (kind, count) in CUtils.GetRewardDictionary(reward.RankRewardGifts))
        {
            ReportDataManager.RankGetGift(kind, $"{count}");
            var won = new DialogData(new() { [$"{kind}"] = count }, "Ranking reward", RewardType: 1, null,
                (int)PropStatisticsData.RewardLocation.activity_rankreward);
            DialogController.instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK, won);
        }
    }

    /// <summary>The coins are the player's already.</summary>
    private void Fly(Node from, int coins) => Node.AddComponent(new CoinFlight(coins)).Fly(from);

    /// <summary>The player's face, which leads to the friends.</summary>
    private sealed class OwnFace : Button
    {
        private readonly Label friends = new()
        {
            TextSize = Theme.Small, Color = Theme.SoftInk, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (118, -20),
        };

        public OwnFace()
        {
            (Name, Picture, Size) = ("OwnFace", "ui/panel-blue", (TallCard.InnerWidth, 112));
            Click = static () => DialogController.instance?.ShowDialog(DialogType.Friends);
            Add(new Photo(76) { url = Data.FireBaseData.FaceBookImageUrl, Anchor = Left, X = 62 });
            Add(new Label
            {
                Text = Data.FireBaseData.FBUsername, TextSize = Theme.Body, Color = Theme.Ink,
                Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (118, 16),
            });
            Add(friends);
            Add(new Panel { Picture = "ui/forward", Color = Theme.SoftInk, Size = (36, 36), Anchor = Right, X = -46 });
            CountFriends();
            EventDispatcher.AddEventListener(GlobalEvents.InboxChanged, CountFriends);
        }

        private void CountFriends() =>
            friends.Text = Data.FireBaseData.Friends.Count switch { 0 => "Your friends", 1 => "1 friend", var many => $"{many} friends" };
    }
}
