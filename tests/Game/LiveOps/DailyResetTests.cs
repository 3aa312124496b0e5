namespace Quillet.Tests.LiveOps;

/// <summary>Counters and offers that are reset when the player returns on another day.</summary>
public class DailyResetTests : DataTest
{
    /// <param name="daysInARow">Consecutive days of play after the return.</param>
    /// <param name="resetsVideos">Whether the numbers of watched videos are reset. Otherwise the player could soon watch no more.</param>
    /// <param name="resetsLevels">Whether the number of levels won that day is reset.</param>
    /// <param name="newLoginDays">Login days that are added.</param>
    [Theory]
    [InlineData("2026-03-10 23:00", "2026-03-11 01:00", 4, false, false, 1)]
    [InlineData("2026-03-10 09:00", "2026-03-11 21:00", 4, true, true, 1)]
    [InlineData("2026-03-10 23:00", "2026-03-12 23:30", 1, true, true, 1)]
    [InlineData("2026-12-31 12:00", "2027-01-01 12:00", 3, true, true, 1)]
    [InlineData("2026-03-10 12:00", "2027-03-11 12:00", 3, true, true, 1)]
    [InlineData("2026-03-10 12:00", "2026-03-10 20:00", 3, true, false, 0)]
    [InlineData("2026-03-10 12:00", "2026-03-10 12:05", 3, false, false, 0)]
    public void ReturnCountsDaysAndResetsDailyCounters(string before, string now, int daysInARow, bool resetsVideos, bool resetsLevels, int newLoginDays)
    {
        var player = Player.PlayerData;
        Stage.Clock.SetNow(DateTimeOffset.Parse(before + "Z"));
        LoginPerDay.Init();
        player.LoginConsecutiveDays = player.MaxLoginConsecutiveDays = 3;
        player.LoginDays = 5;
        player.VideoShowTimes = player.ButterflyVideoShowTimes = player.HalloweenLifeVideoShowTimes = 2;
        player.CompleteLevelPerDay = 2;
        player.SetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Daily, ["old"]);
        player.SetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Classic, ["kept"]);

        Stage.Clock.SetNow(DateTimeOffset.Parse(now + "Z"));
        LoginPerDay.Init();
        Assert.Equal(daysInARow, player.LoginConsecutiveDays);
        Assert.Equal(Math.Max(daysInARow, 3), player.MaxLoginConsecutiveDays);
        Assert.Equal(5 + newLoginDays, player.LoginDays);
        var videos = resetsVideos ? 0 : 2;
        Assert.Equal((videos, videos, videos), (player.VideoShowTimes, player.ButterflyVideoShowTimes, player.HalloweenLifeVideoShowTimes));
        Assert.Equal(resetsLevels, player.CompleteLevelPerDay == 0);
        // On a new day the bonus words of the daily puzzle are cleared, but not those of the word game.
        Assert.Equal(newLoginDays > 0, player.GetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Daily) is null);
        Assert.Equal(["kept"], player.GetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Classic)!);
    }

    /// <summary>A limited sale lasts one day, and the next can follow two days later. Other offers change every four days.</summary>
    [Theory]
    [InlineData(true, 71, 0, true)]
    [InlineData(true, 73, 1, false)]
    [InlineData(false, 95, 0, false)]
    [InlineData(false, 96, 1, false)]
    public void ExpiredOfferIsFollowedByTheNext(bool isLimitedSale, int hours, int progress, bool isActive)
    {
        Player.BusinessData.ConfigData.SetUserConfigData(new()
        {
            ConfigStoreData = new() { LimitedOfferExistTime = "24", LimitedOfferGapTime = "48", SpecialOfferChangeAfterDays = "4" },
        });
        Player.ShopData.LimitSaleIsActive = isLimitedSale;
        Player.ShopData.LimitSaleActiveTime = Player.BusinessData.PreviousPayMoneyTime = Stage.Clock.Now;
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(hours));
        LoginPerDay.Init();
        LoginPerDay.Init();
        Assert.Equal(progress, Player.ShopData.PromotePopupProgress);
        Assert.Equal(isActive, Player.ShopData.LimitSaleIsActive);
    }
}
