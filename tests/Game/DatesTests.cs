/*
 * Checks how moments are converted between Unix stamps, wall time, JSON and text, and how the
 * server's time is read. The constructor sets the stage clock to Berlin, so the expected wall
 * times are one or two hours ahead of UTC. The conversion tests call the helpers directly; the two
 * server tests start a request and play until a callback has filled a string.
 */
namespace Quillet.Tests;

public class DatesTests : StageTest
{
    public DatesTests() => Stage.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");

    /// <summary>
    /// Both stamps of 2026 are 12:00 UTC, so winter gives 13:00 and summer 14:00. The way back must
    /// use the offset of the date itself, not that of today.
    /// </summary>
    [Theory]
    [InlineData(1767268800, "2026-01-01 13:00")]
    [InlineData(1782907200, "2026-07-01 14:00")] // summer time
    [InlineData(0, "1970-01-01 01:00")]
    public void StampsBecomeTheTimeOnTheWallAndBack(long stamp, string wall)
    {
        var time = DateTime.Parse(wall);
        Assert.Equal(time, XUtils.TimeStampToDateTime(stamp));
        Assert.Equal(time, XUtils.TimeStampToDateTime(stamp.ToString()));
        Assert.Equal(time, CUtils.UnixToDateTime(stamp.ToString()));
        Assert.Equal(time, XUtils.ConvertTimeStampToTime(stamp.ToString()));
        Assert.Equal(stamp, XUtils.DateTimeToTimeStamp(time));
        Assert.Equal(stamp.ToString(), XUtils.ConvertTimeToTimeStamp(time));
    }

    /// <summary>
    /// Thirteen digits are read as milliseconds and the fraction of a second is dropped, so
    /// 1782907200999 equals 1782907200. Ten digits stay seconds up to 9999999999, which falls in
    /// 2286.
    /// </summary>
    [Fact]
    public void MillisecondsAreKnownByTheirLength()
    {
        var time = XUtils.GetDateTime(1782907200);
        Assert.Equal(time, XUtils.TimeStampToDateTime(1782907200_999));
        Assert.Equal(time, XUtils.TimeStampToDateTime("1782907200999"));
        Assert.Equal(time, XUtils.ConvertTimeStampToTime("1782907200000"));
        Assert.Equal(2286, XUtils.TimeStampToDateTime(9999999999).Year);
    }

    [Fact]
    public void NowIsTheSameMomentInEveryForm()
    {
        var now = Stage.Clock.UtcNow.ToUnixTimeSeconds();
        Assert.Equal(now, XUtils.GetTimeStamp());
        // Text that is no number gives the present time. Exact equality needs a clock that stands
        // still between the two reads.
        Assert.Equal(Stage.Clock.Now, CUtils.UnixToDateTime("no number"));
        // A DateTime of kind Utc must not be shifted by the Berlin offset.
        Assert.Equal(now, XUtils.DateTimeToTimeStamp(Stage.Clock.UtcNow.UtcDateTime));
    }

    [Fact]
    public void StoredDatesKeepTheirMoment()
    {
        var read = new DateTime(2026, 7, 1, 14, 0, 0);
        Assert.Equal("\"2026-07-01T14:00:00+02:00\"", StoredJson.Serialize(read));
        // The three texts lead to the same 14:00: 12:00 UTC is two hours behind, and text without
        // an offset counts as wall time in the clock's zone.
        foreach (var text in new[] { "2026-07-01T14:00:00+02:00", "2026-07-01T12:00:00Z", "2026-07-01T14:00:00" })
            Assert.Equal(read, StoredJson.Deserialize<DateTime>($"\"{text}\""));
        // Those that were never set, in zones on both sides.
        foreach (var zone in new[] { "Europe/Berlin", "America/New_York" })
        {
            // Berlin lies east of UTC and New York west of it, so a plain conversion to UTC would
            // push MinValue out of range in the first and MaxValue in the second.
            Stage.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
            foreach (var none in new[] { DateTime.MinValue, DateTime.MaxValue }) Assert.Equal(none, StoredJson.Deserialize<DateTime>(StoredJson.Serialize(none)));
            Assert.True(XUtils.DateTimeToTimeStamp(DateTime.MinValue) < 0);
        }
    }

    [Fact]
    public void WhatIsNoDateGivesTheFallback()
    {
        var fallback = new DateTime(2000, 1, 1);
        var read = new DateTime(2019, 1, 2, 13, 4, 5);
        Assert.Equal(read, CUtils.ConvertTimeNew("01/02/2019 13:04:05", fallback, CUtils.DATETIME_FORMAT));
        Assert.Equal(fallback, CUtils.ConvertTimeNew("01/02/2019 13:04:05 ", fallback, CUtils.DATETIME_FORMAT));
        Assert.Equal(read, CUtils.ConvertTime(CUtils.DateTimeToString(read, CUtils.DATETIME_FORMAT), fallback));
        Assert.Equal(fallback, CUtils.ConvertTime("", fallback));
        Assert.Equal(fallback, CUtils.ConvertTime(null, fallback));
    }

    /// <summary>
    /// An empty fault stands for success. The code may be a number or text, data an object or JSON
    /// inside a string, and the time seconds or milliseconds. A negative or huge time is reported
    /// just like text.
    /// </summary>
    [Theory]
    [InlineData("""{"code":200,"data":{"time":1782907200}}""", "")]
    [InlineData("""{"code":"200","data":"{\"time\":\"1782907200000\"}"}""", "")]
    [InlineData("""{"code":500}""", "respone code 500")]
    [InlineData("""{"code":200,"data":{"time":"x"}}""", "respone time not number - x")]
    [InlineData("""{"code":200,"data":{"time":-5}}""", "respone time not number - -5")]
    [InlineData("""{"code":200,"data":{"time":9223372036854775807}}""", "respone time not number - 9223372036854775807")]
    public void TheServerTellsItsTime(string reply, string fault)
    {
        Stage.Web.Offline = false;
        Stage.Web.Serve(new Uri(Const.ServerTimeURL).Host, (_, _) => Task.FromResult(new HttpResponseMessage { Content = new StringContent(reply) }));
        var told = "";
        XUtils.RequestServerTime(time => told = $"{time:u}", error => told = error);
        PlayUntil(() => told != "");
        Assert.Equal(fault == "" ? "2026-07-01 12:00:00Z" : fault, told);
    }

    [Fact]
    public void AServerThatCannotBeReachedIsAWarning()
    {
        var content = Directory.CreateDirectory(Path.Combine(DataFolder, "content", "config"));
        File.WriteAllText(Path.Combine(content.FullName, "settings.json"), """{"ApiHost":"localhost"}""");
        Stage.Close();
        Stage.Open(Options with { ContentFolder = content.Parent!.FullName });
        AppFacade.Instance.AddManager<DownLoadManager>(ManagerName.DownloadManager);

        var warnings = new List<string>();
        void OnLog(LogLevel level, string text, Exception? error)
        {
            if (level == LogLevel.Warning) warnings.Add(text);
        }
        Log.Written += OnLog;
        var fault = "";
        XUtils.GetWebDateTime(null, error => fault = error);
        PlayUntil(() => fault != "");
        Log.Written -= OnLog;
        Assert.Equal(["request web time error: " + fault], warnings);
    }

    /// <summary>
    /// 1 January 2017 was a Sunday, so the 8th opens week 2. In 2019 the days before the first
    /// Sunday, 6 January, already count as week 1, which makes 29 December the start of week 53.
    /// </summary>
    [Theory]
    [InlineData("2017-01-07", 1)]
    [InlineData("2017-01-08", 2)]
    [InlineData("2019-12-31", 53)]
    public void WeeksStartOnSundays(string day, int week) => Assert.Equal(week, CUtils.WeekOfYear(DateTime.Parse(day)));
}
