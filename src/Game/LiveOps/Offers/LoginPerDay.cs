namespace Quillet.Game;

/// <summary>Updates everything that changes from day to day, when the player starts the game or returns to it.</summary>
public static class LoginPerDay
{
    /// <summary>If the player was away for this long, the counts of shown videos and advertisements are reset.</summary>
    private static readonly TimeSpan AdResetAbsence = TimeSpan.FromHours(8);

    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    private static PlayerData Player => Data.PlayerData;

    public static void Init()
    {
        CUtils.SetPlayerOnToday();
        var now = Stage.Clock.Now;
        var lastLogin = Player.NearLoginTime;
        Player.NearLoginTime = now;
        BackDialog.CheckAbsence(lastLogin, now);
        var absence = now - lastLogin;
        if (absence >= AdResetAbsence) ResetAdCounts();
        if (absence >= Day) ResetDailyCounts();
        var dayDifference = now.DayOfYear - lastLogin.DayOfYear;
        if (dayDifference != 0)
        {
            UpdateConsecutiveDays(dayDifference, absence);
            BeginNewDay();
        }
        ReplaceExpiredOffer();
        ReportDataManager.PlayerLogin();
    }

    private static void ResetAdCounts()
    {
        Data.AdData.InterstitialAdDisplayCount = 0;
        Player.HalloweenLifeVideoShowTimes = 0;
        Player.ButterflyVideoShowTimes = 0;
        Player.VideoShowFailTimes = 0;
        Player.VideoShowTimes = 0;
        Player.WrongWordVideoCloseTimesOneDay = 0;
    }

    /// <summary>Called after an absence of at least 24 hours, and not at midnight.</summary>
    private static void ResetDailyCounts()
    {
        Data.ShopData.PromotePopupTimesPerDay = 0;
        Player.CompleteLevelPerDay = 0;
    }

    /// <summary>Counts on how many days in a row the player has played.</summary>
    /// <param name="dayDifference">Today's day of the year minus that of the last visit. After New Year it is negative, and the count doesn't change.</param>
    private static void UpdateConsecutiveDays(int dayDifference, TimeSpan absence)
    {
        if (dayDifference > 1) Player.LoginConsecutiveDays = 1;
        else if (dayDifference == 1 && absence <= 2 * Day)
        {
            Player.LoginConsecutiveDays++;
            Player.MaxLoginConsecutiveDays = Math.Max(Player.MaxLoginConsecutiveDays, Player.LoginConsecutiveDays);
        }
    }

    private static void BeginNewDay()
    {
        Player.IsPopupSpecialOffer = false;
        Player.LoginDays++;
        Data.FireBaseData.FacebookPanelShowTimes = 0;
        DailyPuzzle.ClearOldProgress();
    }

    /// <summary>If the time of the shop's present offer is over, moves on to the next offer.</summary>
    private static void ReplaceExpiredOffer()
    {
        if (Data.BusinessData.ConfigData.IapStore is null) return;
        var offers = PromoteController.Instance;
        if (Data.ShopData.LimitSaleIsActive) EndExpiredSale(offers);
        else if (offers.TryChangeOffer())
        {
            // "The offer without a time limit is over and was reset."
            KeelLog.Log.Info("非限时弹版促销超时，重置.");
            TesterToast.ShowMessage("非限时弹版促销超时，重置非限时促销，弹版进度+1.");
        }
        // Lets the game check again which offers to show, once the shop's configuration has loaded.
        offers.isShow = false;
        offers.BeginSubscriptionTimer();
    }

    /// <summary>Ends the shop's limited sale if its time is over.</summary>
    private static void EndExpiredSale(PromoteController offers)
    {
        if (!offers.LimitSaleIsTimeOut()) return;

        offers.AddPopupProgress();
        Data.ShopData.LimitSaleIsActive = false;
        // "The limited sale is over and was reset."
        KeelLog.Log.Info("限时促销超时，重置.");
        TesterToast.ShowMessage("限时促销超时，重置限时促销，弹版进度+1.");
    }
}
