using System.Net;

namespace Quillet.Tests;

/// <summary>What comes of requests to a server that answers well, wrongly or not at all.</summary>
public class DownloadTests : DataTest
{
    private const string Host = "downloads.test", Address = $"http://{Host}/";

    private readonly List<string> told = [];
    private HttpStatusCode status = HttpStatusCode.OK;
    private byte[] body = [];

    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;
    private static byte[] APicture => File.ReadAllBytes(Path.Combine(Bundles.FindRoot(), "ui/dot.png"));
    private static string Kept(string name) => UPlayerPrefs.savepath + name;

    public DownloadTests()
    {
        AppFacade.Instance.AddManager<DownLoadManager>(ManagerName.DownloadManager);
        Stage.Web.Offline = false;
        Stage.Web.Serve(Host, (_, _) => Task.FromResult(new HttpResponseMessage(status) { Content = new ByteArrayContent(body) }));
    }

    [Fact]
    public void AConfigurationIsKeptByItsVersionAndStandsInForABadAnswer()
    {
        Assert.Equal("error ", Ask("", "no JSON"));
        Assert.Equal("""{"gid":"7","a":1}""", Ask("", """{"gid":"7","a":1}"""));
        // The same version again: what was kept is as good.
        Assert.Equal("""{"gid":"7","a":1}""", Ask("7", """{"gid":"7","a":2}"""));
        Assert.Equal("""{"gid":"7","a":1}""", Ask("7", "no JSON"));
        Assert.Equal("""{"gid":"7","a":1}""", Ask("7", "[]"));
        status = HttpStatusCode.InternalServerError;
        Assert.Equal("""{"gid":"7","a":1}""", Ask("7", ""));
        Assert.StartsWith("error 500", Ask("8", ""));
    }

    [Theory]
    [InlineData(HttpStatusCode.OK, "True")]
    [InlineData(HttpStatusCode.NoContent, "True")]
    [InlineData(HttpStatusCode.InternalServerError, "False")]
    public void OnlyWhatAServerTookCountsAsDelivered(HttpStatusCode answer, string delivered)
    {
        status = answer;
        Downloads.WebRequestPostString(Address, "{}", taken => told.Add($"{taken}"));
        Assert.Equal(delivered, Answer());
    }

    [Fact]
    public void APictureThatIsNoneIsFetchedAgainAndNeverTakesAGoodOnesPlace()
    {
        SafeFile.Write(Kept("beach.png"), "half a pict");
        body = APicture;
        Assert.Equal("shown", Show("beach.png", useCached: true));
        body = "<html>Please sign in</html>"u8.ToArray();
        Assert.Equal("shown", Show("beach.png", useCached: false));
        Assert.Equal(APicture, File.ReadAllBytes(Kept("beach.png")));
        Assert.Equal("", Show("other.png", useCached: false));
        Assert.Equal(["beach.png"], Directory.GetFiles(UPlayerPrefs.savepath).Select(Path.GetFileName));
    }

    [Theory]
    [InlineData("%2E%2E%2Fx")]
    [InlineData("..%5Cx")]
    [InlineData("a/")]
    public void AnAddressCantLeadOutOfTheFolder(string name)
    {
        body = APicture;
        Downloads.GetBytes(Address + name, _ => told.Add("bytes"), useCached: true);
        Assert.Equal("bytes", Answer());
        SafeFile.WaitForWrites();
        Assert.False(Directory.Exists(UPlayerPrefs.savepath) || File.Exists(Path.Combine(DataFolder, "x")));
    }

    private string Ask(string version, string answer)
    {
        body = System.Text.Encoding.UTF8.GetBytes(answer);
        Downloads.WebRequestGetString("9", Address + "config", [], version, (_, text) => told.Add(text), (_, error) => told.Add("error " + error));
        var got = Answer();
        SafeFile.WaitForWrites();
        return got;
    }

    private string Show(string name, bool useCached)
    {
        var loading = Stage.Persistent.StartCoroutine(Downloads.GetTexture(Address + name, _ => told.Add("shown"), useCached));
        PlayUntil(() => loading.IsDone);
        var got = string.Join(' ', told);
        told.Clear();
        return got;
    }

    private string Answer()
    {
        PlayUntil(() => told.Count > 0);
        var got = told[0];
        told.Clear();
        return got;
    }
}
