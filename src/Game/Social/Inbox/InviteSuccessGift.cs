using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Coins for having brought friends into the game: a ladder of five steps, each taken once.</summary>
public sealed class InviteSuccessGift : Panel
{
    private const string Done = "InviteComplete_";

    private readonly Action<Node, int> show;

    /// <param name="show">Lets the coins fly from a node.</param>
    public InviteSuccessGift(Action<Node, int> show)
    {
        this.show = show;
        (Name, Picture, Size) = ("Ladder", "ui/panel-blue", (TallCard.InnerWidth, 196));
        Show();
    }

    private static int Joined => AppFacade.Instance.GetFireBaseManager.invitedSuccessCount;

    /// <summary>Friends and coins of each step. One that can't be read ends the ladder.</summary>
    public static List<(int Friends, int Coins)> GetSteps()
    {
        var ladder = Data.SourceData?.facebookScoreData ?? new();
        return [.. ladder.InviteFriendCount.Split(',').Zip(ladder.InviteFriendReward.Split(','), static (friends, coins) =>
            (int.TryParse(friends, out var many) ? many : 0, int.TryParse(coins, out var worth) ? worth : 0)).TakeWhile(static step => step is (> 0, > 0))];
    }

    public static bool IsAvailable => GetSteps().Select(static (step, i) => step.Friends <= Joined && !IsTaken(i)).Contains(true);

    private static bool IsTaken(int step) => CPlayerPrefs.GetBool($"{Done}{step}", false);

    private void Show()
    {
        DestroyChildrenNow();
        Add(new Label
        {
            Text = Joined == 1 ? "1 friend joined through your invitation" : $"{Joined:N0} friends joined through your invitation",
            TextSize = Theme.Small, Color = Theme.Ink, Anchor = Top, Y = -28,
        });
        var row = Add(new Row { FitWidth = true, FitHeight = true, Y = -18 });
        var steps = GetSteps();
        for (var i = 0; i < steps.Count; i++) row.Add(Step(i, steps[i].Friends, steps[i].Coins));
    }

    private Button Step(int number, int friends, int coins)
    {
        var taken = IsTaken(number);
        var waits = friends <= Joined && !taken;
        var step = new Button
        {
            Name = $"Step{number}", Picture = waits ? Theme.Green.Square : null, Color = waits ? Color.White : Color.Clear,
            Size = (114, 126), Interactable = waits,
            Children = [
                new Panel { Picture = "ui/panel-cream", Size = (98, 110), Active = !waits },
                new Panel { Picture = taken ? "ui/icon-check" : "ui/icon-coin", Size = (38, 38), Y = 26 },
                new Label { Text = $"{coins:N0}", TextSize = Theme.Small + 2, Color = waits ? Color.White : Theme.Ink, Y = -7 },
                new Label { Text = $"{friends} friends", TextSize = 16, Color = waits ? Color.White : Theme.SoftInk, Y = -33 },
            ],
        };
        step.Click = () => Take(step, number, friends, coins);
        return step;
    }

    private void Take(Node step, int number, int friends, int coins)
    {
        if (IsTaken(number) || !step.Interactable || AppFacade.Instance.GetDataSyncManager.PromptForChoice()) return;
        step.Interactable = false;
        OneTimeRewards.Claim(ClaimRewardRequest.Ladder, $"{number}", isMine =>
        {
            if (isMine != true) OneTimeRewards.ShowFailure(isMine);
            if (isMine is not null && !IsTaken(number)) Settle(number, friends, isMine == true ? coins : 0);
            if (!this.Exists()) return;
            if (isMine == true) show(this, coins);
            Show();
        });
    }

    private static void Settle(int number, int friends, int coins)
    {
        CPlayerPrefs.SetBool($"{Done}{number}", true);
        if (coins == 0) return;
        Prize.Give(PropStatisticsData.RewardLocation.fb_invite, new Prize(PrizeKind.Coins, coins));
        ReportDataManager.FBTotalGift($"{friends}");
    }
}
