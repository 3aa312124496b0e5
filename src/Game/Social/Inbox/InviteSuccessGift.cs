using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Shows the rewards for inviting friends. The player gets coins when certain numbers of invited friends have joined. Each reward is given only once.
/// </summary>
public sealed class InviteSuccessGift : Panel
{
    private const string ClaimedKeyPrefix = "InviteComplete_";

    private readonly Action<Node, int> flyCoins;

    /// <param name="flyCoins">Starts the animation in which a number of coins fly from a node to the balance.</param>
    public InviteSuccessGift(Action<Node, int> flyCoins)
    {
        this.flyCoins = flyCoins;
        Name = "Ladder";
        Picture = "ui/panel-blue";
        Size = (TallCard.InnerWidth, 196);
        Show();
    }

    private static int JoinedFriendCount => AppFacade.Instance.GetFireBaseManager.invitedSuccessCount;

    /// <summary>Returns how many friends each reward requires, and its number of coins. The list ends before the first invalid reward.</summary>
    public static List<(int Friends, int Coins)> GetSteps()
    {
        var config = Data.SourceData?.facebookScoreData ?? new();
        var friendCounts = config.InviteFriendCount.Split(',').Select(ParseNumber);
        var rewards = config.InviteFriendReward.Split(',').Select(ParseNumber);
        return [.. friendCounts.Zip(rewards).TakeWhile(static step => step is { First: > 0, Second: > 0 })];

        static int ParseNumber(string text) => int.TryParse(text, out var number) ? number : 0;
    }

    /// <summary>Whether the player can claim any reward for invited friends.</summary>
    public static bool IsAvailable => GetSteps().Index().Any(static step => CanClaim(step.Index, step.Item.Friends));

    private static bool CanClaim(int index, int friends) => friends <= JoinedFriendCount && !IsClaimed(index);
    private static bool IsClaimed(int index) => CPlayerPrefs.GetBool($"{ClaimedKeyPrefix}{index}", false);

    private void Show()
    {
        DestroyChildrenNow();
        Add(new Label
        {
            Text = JoinedFriendCount == 1 ? "1 friend joined through your invitation" : $"{JoinedFriendCount:N0} friends joined through your invitation",
            TextSize = Theme.Small, Color = Theme.Ink, Anchor = Top, Y = -28,
        });
        var row = Add(new Row { FitWidth = true, FitHeight = true, Y = -18 });
        var steps = GetSteps();
        for (var i = 0; i < steps.Count; i++) row.Add(CreateStep(i, steps[i].Friends, steps[i].Coins));
    }

    private Button CreateStep(int index, int friends, int coins)
    {
        var isClaimed = IsClaimed(index);
        var canClaim = CanClaim(index, friends);
        var step = new Button
        {
            Name = $"Step{index}", Picture = canClaim ? Theme.Green.Square : null, Color = canClaim ? Color.White : Color.Clear,
            Size = (114, 126), Interactable = canClaim,
            Children = [
                new Panel { Picture = "ui/panel-cream", Size = (98, 110), Active = !canClaim },
                new Panel { Picture = isClaimed ? "ui/icon-check" : "ui/icon-coin", Size = (38, 38), Y = 26 },
                new Label { Text = $"{coins:N0}", TextSize = Theme.Small + 2, Color = canClaim ? Color.White : Theme.Ink, Y = -7 },
                new Label { Text = $"{friends} friends", TextSize = 16, Color = canClaim ? Color.White : Theme.SoftInk, Y = -33 },
            ],
        };
        step.Click = () => Claim(step, index, friends, coins);
        return step;
    }

    private void Claim(Node step, int index, int friends, int coins)
    {
        if (IsClaimed(index) || !step.Interactable) return;
        // If the player still has to choose between two saved games, asks for that first. The reward would be lost if the player then chose the other
        // game.
        var wasPlayerAsked = AppFacade.Instance.GetDataSyncManager.PromptForChoice();
        if (wasPlayerAsked) return;
        step.Interactable = false;
        OneTimeRewards.Claim(ClaimRewardRequest.LadderKind, $"{index}", OnResponse);

        void OnResponse(ClaimResult result)
        {
            var isGranted = result == ClaimResult.Granted;
            if (!isGranted) OneTimeRewards.ShowFailure(result);
            if (result != ClaimResult.NoResponse && !IsClaimed(index))
            {
                CPlayerPrefs.SetBool($"{ClaimedKeyPrefix}{index}", true);
                if (isGranted) GiveCoins(friends, coins);
            }
            if (!this.Exists())
            {
                // The inbox has replaced this view during the request. The new view has to show the result.
                EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
                return;
            }
            if (isGranted) flyCoins(this, coins);
            Show();
        }
    }

    private static void GiveCoins(int friends, int coins)
    {
        Prize.Give(PropStatisticsData.RewardLocation.fb_invite, new Prize(PrizeKind.Coins, coins));
        ReportDataManager.FBTotalGift($"{friends}");
    }
}
