/*
 * Tests the conversions between local dates, Unix timestamps and stored texts, and the request for
 * the time of the server. The stage's clock supplies both the time zone and the current time, so
 * the results don't depend on the computer. Invalid input leads to a fallback or an error text and
 * not to an exception. The tests of the server play frames until one of the callbacks has set a
 * result.
 */
namespace Quillet.Tests;

/// <summary>Conversion of dates and timestamps, and the time of the server.</summary>
public class DateTests : StageTest
{
    /// <summary>
    /// Berlin is one hour ahead of UTC in winter and two in summer, so a fixed or missing offset
    /// shows up in the results.
    /// </summary>
    public DateTests() => Stage.Clock.TimeZone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");

    /// <summary>
    /// Both dates of 2026 are at noon in UTC, which is 13:00 in January and 14:00 in July. Zero is
    /// a valid timestamp and not a sign of a missing date.
    /// </summary>
    [Theory]
    [InlineData(1767268800, "2026-01-01 13:00")]
    [InlineData(1782907200, "2026-07-01 14:00")] // summer time
    [InlineData(0, "1970-01-01 01:00")]
    public void TimestampsAreConvertedToLocalTimeAndBack(long timestamp, string localTime)
    {
        var time = DateTime.Parse(localTime);
        Assert.Equal(time, XUtils.TimeStampToDateTime(timestamp));
        Assert.Equal(time, XUtils.TimeStampToDateTime(timestamp.ToString()));
        Assert.Equal(time, CUtils.UnixToDateTime(timestamp.ToString()));
        Assert.Equal(time, XUtils.ParseTimeStamp(timestamp.ToString()));
        Assert.Equal(timestamp, XUtils.DateTimeToTimeStamp(time));
        Assert.Equal(timestamp.ToString(), XUtils.FormatTimeStamp(time));
    }

    [Fact]
    public void TimestampsInMillisecondsAreRecognisedByTheirLength()
    {
        var time = XUtils.GetDateTime(1782907200);
        // Thirteen digits are taken as milliseconds and the 999 at the end is dropped. Ten digits
        // are seconds up to the largest such number, which lies in the year 2286.
        Assert.Equal(time, XUtils.TimeStampToDateTime(1782907200_999));
        Assert.Equal(time, XUtils.TimeStampToDateTime("1782907200999"));
        Assert.Equal(time, XUtils.ParseTimeStamp("1782907200000"));
        Assert.Equal(2286, XUtils.TimeStampToDateTime(9999999999).Year);
    }

    [Fact]
    public void AllWaysToGetTheCurrentTimeAgree()
    {
        var now = Stage.Clock.UtcNow.ToUnixTimeSeconds();
        Assert.Equal(now, XUtils.GetTimeStamp());
        // A text that is no number gives the current time here, not a fixed default.
        Assert.Equal(Stage.Clock.Now, CUtils.UnixToDateTime("no number"));
        // This date is marked as UTC and has to be converted as such. Taken as local time, it
        // would be off by Berlin's offset.
        Assert.Equal(now, XUtils.DateTimeToTimeStamp(Stage.Clock.UtcNow.UtcDateTime));
    }

    [Fact]
    public void StoredDatesAreReadBackAsTheSameTime()
    {
        var read = new DateTime(2026, 7, 1, 14, 0, 0);
        Assert.Equal("\"2026-07-01T14:00:00+02:00\"", StoredJson.Serialize(read));
        // The same moment is given with an offset, in UTC and without a zone. The last form is
        // read as local time.
        foreach (var text in new[] { "2026-07-01T14:00:00+02:00", "2026-07-01T12:00:00Z", "2026-07-01T14:00:00" })
            Assert.Equal(read, StoredJson.Deserialize<DateTime>($"\"{text}\""));
        // Default values of dates that were never set, in time zones on both sides of UTC.
        foreach (var zone in new[] { "Europe/Berlin", "America/New_York" })
        {
            Stage.Clock.TimeZone = TimeZoneInfo.FindSystemTimeZoneById(zone);
            // Converting these limits to UTC would leave the range of DateTime: the smallest date
            // in Berlin, the largest in New York. They have to come back unchanged, as code
            // compares with them to detect unset dates.
            foreach (var unset in new[] { DateTime.MinValue, DateTime.MaxValue })
                Assert.Equal(unset, StoredJson.Deserialize<DateTime>(StoredJson.Serialize(unset)));
            Assert.True(XUtils.DateTimeToTimeStamp(DateTime.MinValue) < 0);
        }
    }

    [Fact]
    public void InvalidDateGivesTheFallback()
    {
        var fallback = new DateTime(2000, 1, 1);
        var read = new DateTime(2019, 1, 2, 13, 4, 5);
        // The month comes first, so this is 2 January. The format has to match exactly, and a
        // single space at the end already gives the fallback.
        Assert.Equal(read, CUtils.ConvertTimeNew("01/02/2019 13:04:05", fallback, CUtils.DATETIME_FORMAT));
        Assert.Equal(fallback, CUtils.ConvertTimeNew("01/02/2019 13:04:05 ", fallback, CUtils.DATETIME_FORMAT));
        Assert.Equal(read, CUtils.ConvertTime(CUtils.DateTimeToString(read, CUtils.DATETIME_FORMAT), fallback));
        Assert.Equal(fallback, CUtils.ConvertTime("", fallback));
        Assert.Equal(fallback, CUtils.ConvertTime(null, fallback));
    }

    /// <summary>
    /// The code and the time may be numbers or texts, and the data may be an object or JSON within
    /// a text. A time that is negative or too large is reported with the same message as one that
    /// is no number.
    /// </summary>
    [Theory]
    [InlineData("""{"code":200,"data":{"time":1782907200}}""", "")]
    [InlineData("""{"code":"200","data":"{\"time\":\"1782907200000\"}"}""", "")]
    [InlineData("""{"code":500}""", "respone code 500")]
    [InlineData("""{"code":200,"data":{"time":"x"}}""", "respone time not number - x")]
    [InlineData("""{"code":200,"data":{"time":-5}}""", "respone time not number - -5")]
    [InlineData("""{"code":200,"data":{"time":9223372036854775807}}""", "respone time not number - 9223372036854775807")]
    public void ServerTimeIsParsedOrTheErrorReported(string response, string expectedError)
    {
        Stage.Web.IsOffline = false;
        Stage.Web.Serve(new Uri(Const.ServerTimeURL).Host, (_, _) => Task.FromResult(new HttpResponseMessage { Content = new StringContent(response) }));
        var result = "";
        // Both callbacks write to the same variable, so waiting ends on success and on failure.
        // The expected 12:00 is the time in UTC, not Berlin's 14:00.
        XUtils.RequestServerTime(time => result = $"{time:u}", error => result = error);
        PlayUntil(() => result != "");
        Assert.Equal(expectedError == "" ? "2026-07-01 12:00:00Z" : expectedError, result);
    }

    [Fact]
    public void UnreachableServerIsLoggedAsAWarning()
    {
        var content = Directory.CreateDirectory(Path.Combine(DataFolder, "content", "config"));
        File.WriteAllText(Path.Combine(content.FullName, "settings.json"), """{"ApiHost":"localhost"}""");
        // The stage takes its content folder when it is opened, so it must be closed and opened
        // again for the new settings. The manager is added after that, to the new stage.
        Stage.Close();
        Stage.Open(Options with { ContentFolder = content.Parent!.FullName });
        AppFacade.Instance.AddManager<DownLoadManager>(ManagerName.DownloadManager);

        var warnings = new List<string>();
        void OnLog(LogLevel level, string text, Exception? error)
        {
            if (level == LogLevel.Warning) warnings.Add(text);
        }
        // The handler is attached after the setup, so that only warnings of the request are
        // collected, and is removed again because the event would otherwise keep calling it.
        Log.Written += OnLog;
        var message = "";
        XUtils.GetWebDateTime(null, error => message = error);
        PlayUntil(() => message != "");
        Log.Written -= OnLog;
        Assert.Equal(["request web time error: " + message], warnings);
    }

    /// <summary>
    /// 7 January 2017 is a Saturday and the 8th a Sunday, where week 2 begins. The week with 1
    /// January counts as the first even if it is incomplete, which is how 2019 reaches 53.
    /// </summary>
    [Theory]
    [InlineData("2017-01-07", 1)]
    [InlineData("2017-01-08", 2)]
    [InlineData("2019-12-31", 53)]
    public void WeeksStartOnSundays(string day, int week) => Assert.Equal(week, CUtils.GetWeekOfYear(DateTime.Parse(day)));
}
