namespace Quillet.Game;

/// <summary>Asks the player to rate the game. A good rating leads to the game's page in the store, a bad one to a dialog for comments.</summary>
public class RateDialog : Dialog
{
    /// <summary>The key of the parameter that tells the comment dialog how many stars the player has chosen.</summary>
    public const string StarCountKey = "rateStarCount";

    protected const int MaxStars = 5;
    private const int MinGoodRating = 4;

    private readonly Toggle[] starToggles = new Toggle[MaxStars];
    private readonly Label questionLabel = new Paragraph("Do you like the game?");

    /// <summary>How many stars the player has chosen.</summary>
    protected int StarCount { get; set; }

    private static int RewardCoins => Data.BusinessData.ConfigData.ConfigRateDialog?.RewardCoin ?? 0;

    /// <summary>Whether the player gets coins for rating the game. This happens only once.</summary>
    private static bool HasCoinReward => RewardCoins > 0 && !CPlayerPrefs.GetBool(PrefKeys.rateGiveCoin, false);

    protected override Node CreateView()
    {
        var row = new Row { FitWidth = true, FitHeight = true, Spacing = 6 };
        for (var i = 0; i < MaxStars; i++)
        {
            starToggles[i] = CreateStar(i);
            row.Add(starToggles[i]);
        }
        SelectStars(0);
        return CreateCard(row);
    }

    /// <param name="stars">The node that shows the stars. The player can choose from them, or they are just a picture.</param>
    protected Card CreateCard(Node stars)
    {
        ReportDataManager.RateDialogOut();
        if (HasCoinReward) questionLabel.Text = $"Do you like the game? Rate it, and {RewardCoins} coins are yours.";
        return new("Your rating", Theme.Gold)
        {
            Close = ClickClose,
            Children = [questionLabel, stars, new Button(Theme.Green, "Rate") { Name = "Rate", Click = OnClickRate }],
        };
    }

    private void OnClickRate()
    {
        if (!isShowing) return;
        PlayButton();
        if (StarCount == 0)
        {
            Toast.Instance?.ShowMessage("Please choose your stars first.");
            return;
        }
        ReportDataManager.Ratepopup_close();
        var coins = GiveReward();
        if (StarCount >= MinGoodRating) ThankForGoodRating(coins);
        else AskForComment(coins);
    }

    private void SelectStars(int count)
    {
        StarCount = count;
        for (var i = 0; i < MaxStars; i++)
        {
            var isSelected = i < count;
            starToggles[i].SetWithoutNotify(isSelected);
            starToggles[i].Color = isSelected ? Color.White : Theme.Grey.Color.Fade(0.45f);
        }
    }

    private Toggle CreateStar(int index) => new()
    {
        Name = $"Star{index + 1}", Picture = "ui/icon-star", OffPicture = "ui/icon-star", KnobPicture = null, Size = (88, 88),
        Changed = _ =>
        {
            CPlayerPrefs.SetBool(PrefKeys.fiveRatedKey, true);
            SelectStars(index + 1);
        },
    };

    /// <summary>Credits the coins for the player's first rating. Returns how many coins the player gets.</summary>
    private static int GiveReward()
    {
        if (!HasCoinReward) return 0;
        CPlayerPrefs.SetBool(PrefKeys.rateGiveCoin, true);
        Prize.Give(PropStatisticsData.RewardLocation.rate, new Prize(PrizeKind.Coins, RewardCoins));
        return RewardCoins;
    }

    private void AskForComment(int coins)
    {
        var starCountParameter = new DialogParams().putExtraInt(StarCountKey, StarCount);
        DialogController.Instance?.ShowDialog(DialogType.CommentText, DialogShow.REPLACE_CURRENT, starCountParameter);
        if (coins > 0)
            DialogController.Instance?.ShowDialog(DialogType.RateGiftDialog, DialogShow.STACK, new DialogData(coins, null));
    }

    private void ThankForGoodRating(int coins)
    {
        ReportDataManager.PlayerClickRate();
        Data.PlayerData.RateGame = true;
        if (Settings.StorePage is { Length: > 0 } page) AddressDialog.OpenExternally(page);
        if (coins > 0) DialogController.Instance?.ShowDialog(DialogType.RateGiftDialog, DialogShow.REPLACE_CURRENT, new DialogData(coins, null));
        else
        {
            Toast.Instance?.ShowMessage("Thank you!");
            Close();
        }
    }
}

/// <summary>A rating dialog in which the player can't choose the number of stars. Every rating counts as the best one.</summary>
public sealed class OldRateDialog : RateDialog
{
    protected override Node CreateView()
    {
        StarCount = MaxStars;
        return CreateCard(new Panel { Picture = "ui/icon-glowing-star", Size = (150, 150) });
    }
}
