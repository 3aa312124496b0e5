/*
 * Moves a test clock between calls of LoginPerDay.Init and checks what the later call resets or
 * keeps. The first test logs in once, sets the player's counters and then logs in again, so the
 * differences come from the second login alone. The other test starts an offer at the present time
 * and lets hours pass before Init looks at it.
 */
namespace Quillet.Tests.LiveOps;

/// <summary>What begins anew when the player comes back.</summary>
public class LoginTests : DataTest
{
    /// <summary>Days in a row, whether ads count anew, the levels of the day, and login days after coming back.</summary>
    [Theory]
    [InlineData("2026-03-10 23:00", "2026-03-11 01:00", 4, false, false, 1)]
    [InlineData("2026-03-10 09:00", "2026-03-11 21:00", 4, true, true, 1)]
    [InlineData("2026-03-10 23:00", "2026-03-12 23:30", 1, true, true, 1)]
    [InlineData("2026-12-31 12:00", "2027-01-01 12:00", 3, true, true, 1)]
    [InlineData("2026-03-10 12:00", "2027-03-11 12:00", 3, true, true, 1)]
    [InlineData("2026-03-10 12:00", "2026-03-10 20:00", 3, true, false, 0)]
    [InlineData("2026-03-10 12:00", "2026-03-10 12:05", 3, false, false, 0)]
    public void CountsDaysAndForgetsWhatIsOver(string before, string now, int inARow, bool ads, bool levels, int days)
    {
        var player = GameData.PlayerData;
        Stage.Clock.SetNow(DateTimeOffset.Parse(before + "Z"));
        LoginPerDay.Init();
        (player.LoginConsecutiveDays, player.MaxLoginConsecutiveDays, player.LoginDays) = (3, 3, 5);
        player.VideoShowTimes = player.CompleteLevelPerDay = 2;
        player.SetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Daily, ["old"]);
        player.SetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Classic, ["kept"]);

        Stage.Clock.SetNow(DateTimeOffset.Parse(now + "Z"));
        LoginPerDay.Init();
        // The record follows the streak only upwards from 3: a streak of 4 raises it to 4, while
        // one that falls back to 1 leaves it at 3.
        Assert.Equal((inARow, Math.Max(inARow, 3), 5 + days), (player.LoginConsecutiveDays, player.MaxLoginConsecutiveDays, player.LoginDays));
        // Both counters start at 2, so 0 proves a reset. They don't go by the date as the login
        // days do: two hours across midnight reset neither, and eight hours within one day reset
        // the ad count alone.
        Assert.Equal((ads, levels), (player.VideoShowTimes == 0, player.CompleteLevelPerDay == 0));
        // Only those of the day's puzzle.
        Assert.Equal(days > 0, player.GetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Daily) is null);
        Assert.Equal(["kept"], player.GetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Classic)!);
    }

    /// <summary>A limited sale lasts a day, and the next may come two days after it; others change every four days.</summary>
    [Theory]
    [InlineData(true, 71, 0, true)]
    [InlineData(true, 73, 1, false)]
    [InlineData(false, 95, 0, false)]
    [InlineData(false, 96, 1, false)]
    public void AnOfferThatIsOverMakesWay(bool limited, int hours, int progress, bool active)
    {
        GameData.BusinessData.ConfigData.SetUserConfigData(new()
        {
            ConfigStoreData = new() { LimitedOfferExistTime = "24", LimitedOfferGapTime = "48", SpecialOfferChangeAfterDays = "4" },
        });
        (GameData.ShopData.LimitSaleIsActive, GameData.ShopData.LimitSaleActiveTime, GameData.BusinessData.PreviousPayMoneyTime) =
            (limited, Stage.Clock.Now, Stage.Clock.Now);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(hours));
        // The limits are 24 + 48 = 72 hours for the limited sale and 4 * 24 = 96 hours for other
        // offers, so 71 and 95 change nothing. The second call shows that the progress moves by
        // one step, not by one per login.
        LoginPerDay.Init();
        LoginPerDay.Init();
        Assert.Equal((progress, active), (GameData.ShopData.PromotePopupProgress, GameData.ShopData.LimitSaleIsActive));
    }
}
