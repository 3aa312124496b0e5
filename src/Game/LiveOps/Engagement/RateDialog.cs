namespace Quillet.Game;

/// <summary>Asks for a rating. Many stars lead to the store's page, if there is one, and to thanks; few to a field for what is wrong.</summary>
public class RateDialog : Dialog
{
    public const string StarCountKey = "rateStarCount";

    private const int Stars = 5, Good = 4;

    private readonly Toggle[] toggles = new Toggle[Stars];
    private readonly Label rateMessage = new Paragraph("Do you like the game?");

    protected int starCount { get; private set; }

    private static int GiveCoinNumber => Data.BusinessData.ConfigData.ConfigRateDialog?.RewardCoin ?? 0;
    protected static bool HasCoinReward => GiveCoinNumber > 0 && !CPlayerPrefs.GetBool(PrefKeys.rateGiveCoin, false);

    protected override Node CreateView()
    {
        var row = new Row { FitWidth = true, FitHeight = true, Spacing = 6 };
        for (var i = 0; i < Stars; i++) row.Add(toggles[i] = MakeStar(i));
        changeToggleState(-1);
        return CreateCard(row);
    }

    protected Card CreateCard(Node choice)
    {
        ReportDataManager.RateDialogOut();
        if (HasCoinReward) rateMessage.Text = $"Do you like the game? Rate it, and {GiveCoinNumber} coins are yours.";
        return new("Your rating", Theme.Gold)
        {
            Close = ClickClose,
            Children = [rateMessage, choice, new Button(Theme.Green, "Rate") { Name = "Rate", Click = OnClickRate }],
        };
    }

    public void OnClickRate()
    {
        if (!isShowing) return;
        PlayButton();
        if (starCount == 0)
        {
            Toast.instance?.ShowMessage("Please choose your stars first.");
            return;
        }
        ReportDataManager.Ratepopup_close();
        var coins = Pay();
        if (starCount >= Good) Thank(coins);
        else
        {
            DialogController.instance?.ShowDialog(DialogType.CommentText, DialogShow.REPLACE_CURRENT, new DialogParams().putExtraInt(StarCountKey, starCount));
            if (coins > 0) DialogController.instance?.ShowDialog(DialogType.RateGiftDialog, DialogShow.STACK, new DialogData(coins, null));
        }
    }

    protected void SetStarCount(int stars) => starCount = stars;

    private void changeToggleState(int index)
    {
        starCount = index + 1;
        for (var i = 0; i < Stars; i++)
        {
            toggles[i].SetWithoutNotify(i <= index);
            toggles[i].Color = i <= index ? Color.White : Theme.Grey.Color.Fade(0.45f);
        }
    }

    private Toggle MakeStar(int index) => new()
    {
        Name = $"Star{index + 1}", Picture = "ui/icon-star", OffPicture = "ui/icon-star", Knob = null, Size = (88, 88),
        Changed = _ =>
        {
            CPlayerPrefs.SetBool(PrefKeys.fiveRatedKey, true);
            changeToggleState(index);
        },
    };

    /// <summary>Any rating brings the coins, once.</summary>
    private static int Pay()
    {
        if (!HasCoinReward) return 0;
        CPlayerPrefs.SetBool(PrefKeys.rateGiveCoin, true);
        Prize.Give(PropStatisticsData.RewardLocation.rate, new Prize(PrizeKind.Coins, GiveCoinNumber));
        return GiveCoinNumber;
    }

    private void Thank(int coins)
    {
        ReportDataManager.PlayerClickRate();
        Data.PlayerData.RateGame = true;
        if (Settings.StorePage is { Length: > 0 } page) AddressDialog.OpenExternally(page);
        if (coins > 0) DialogController.instance?.ShowDialog(DialogType.RateGiftDialog, DialogShow.REPLACE_CURRENT, new DialogData(coins, null));
        else
        {
            Toast.instance?.ShowMessage("Thank you!");
            Close();
        }
    }
}

/// <summary>The same without stars to choose.</summary>
public sealed class OldRateDialog : RateDialog
{
    protected override Node CreateView()
    {
        SetStarCount(5);
        return CreateCard(new Panel { Picture = "ui/icon-glowing-star", Size = (150, 150) });
    }
}

/// <summary>What a player who isn't happy wants to tell us.</summary>
public sealed class CommentDialog : Dialog
{
    private const int LongestComment = 300;

    private readonly TextField input = new() { Size = (Card.InnerWidth, 84), MaxLength = LongestComment, Placeholder = "What should be better?" };

    protected override Node CreateView()
    {
        input.Submitted = _ => OnClickComment();
        return new Card("Your comment", Theme.Blue)
        {
            Close = ClickClose,
            Children = [
                new Panel { Picture = "ui/icon-speech", Size = (110, 110) },
                new Paragraph("Thank you for your rating!" + (ServiceConnection.IsLocal ? " What you write stays on this computer." : "")),
                input,
                new Button(Theme.Green, "Done") { Name = "Send", Click = OnClickComment },
            ],
        };
    }

    private void OnClickComment()
    {
        if (!isShowing) return;
        PlayButton();
        if (input.Text.Trim() == "")
        {
            Toast.instance?.ShowMessage("Please write something first.");
            return;
        }
        BQAnalyReport.Comment(dialogParams?.getExtraInt(RateDialog.StarCountKey, 0) ?? 0, input.Text.Trim());
        Toast.instance?.ShowMessage("Thank you!");
        Close();
    }
}
