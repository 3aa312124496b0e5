namespace Quillet.Game;

/// <summary>Looks at how long the player was away: what begins anew with each day does so here.</summary>
public static class LoginPerDay
{
    private static readonly TimeSpan Pause = TimeSpan.FromHours(8), Day = TimeSpan.FromDays(1);

    private static PlayerData Player => Data.PlayerData;

    public static void Init()
    {
        CUtils.SetPlayerOnToday();
        var (now, last) = (Stage.Clock.Now, Player.NearLoginTime);
        Player.NearLoginTime = now;
        BackDialog.CheckAbsence(last, now);
        if (now - last >= Pause) ForgetAds();
        if (now - last >= Day) PlayerLoginPer24Hours();
        if (now.DayOfYear != last.DayOfYear)
        {
            CountDays(now.DayOfYear - last.DayOfYear, now - last);
            PlayerLoginPerDay();
        }
        PromoteSaleReset();
        ReportDataManager.PlayerLogin();
    }

    public static void PlayerLoginPer24Hours() => Player.CompleteLevelPerDay = Data.ShopData.PromotePopupTimesPerDay = 0;

    public static void PlayerLoginPerDay()
    {
        Player.IsPopupSpecialOffer = false;
        Player.LoginDays++;
        Data.FireBaseData.FacebookPanelShowTimes = 0;
        DailyPuzzle.ClearOldProgress();
    }

    /// <summary>An offer whose time is over makes way for the next one.</summary>
    public static void PromoteSaleReset()
    {
        if (Data.BusinessData.ConfigData.IapStore is null) return;
        var offers = PromoteController.Instance;
        if (Data.ShopData.LimitSaleIsActive)
        {
            if (offers.LimitSaleIsTimeOut())
            {
                offers.AddPopupProgress();
                Data.ShopData.LimitSaleIsActive = false;
                KeelLog.Log.Info("限时促销超时，重置.");
                TesterToast.ShowMessage("限时促销超时，重置限时促销，弹版进度+1.");
            }
        }
        else if (offers.TryChangeOffer())
        {
            KeelLog.Log.Info("非限时弹版促销超时，重置.");
            TesterToast.ShowMessage("非限时弹版促销超时，重置非限时促销，弹版进度+1.");
        }
        offers.isShow = false;
        offers.BeginSubscriptionTimer();
    }

    private static void ForgetAds()
    {
        Data.AdData.InterstitialAdDisplayCount = 0;
        Player.VideoShowTimes = Player.VideoShowFailTimes = Player.ButterflyVideoShowTimes = Player.HalloweenLifeVideoShowTimes = 0;
        Player.WrongWordVideoCloseTimesOneDay = 0;
    }

    /// <summary>How many days in a row the player has come. Across a new year the row stays as it is.</summary>
    private static void CountDays(int gap, TimeSpan away)
    {
        if (gap > 1) Player.LoginConsecutiveDays = 1;
        else if (gap == 1 && away <= 2 * Day)
            Player.MaxLoginConsecutiveDays = Math.Max(Player.MaxLoginConsecutiveDays, ++Player.LoginConsecutiveDays);
    }
}
