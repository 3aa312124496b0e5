/*
 * Runs the download manager against a fake server whose status and body each test sets before a
 * request. Callbacks add their outcome to a shared list, and the helper methods play frames until
 * a request has finished, then return the outcome as text and empty the list for the next request.
 * Several tests depend on files left by their earlier requests, so the order of the calls matters.
 */
using System.Net;
using System.Text;

namespace Quillet.Tests;

/// <summary>Downloads from a server that responds correctly, wrongly, or with an error.</summary>
public class DownloadTests : DataTest
{
    private const string Host = "downloads.test", Address = $"http://{Host}/";

    private readonly List<string> results = [];
    /// <summary>
    /// The server's handler reads these two fields at each request, so a change applies from the
    /// next request on.
    /// </summary>
    private HttpStatusCode status = HttpStatusCode.OK;
    private byte[] body = [];

    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;
    private static byte[] SamplePicture => File.ReadAllBytes(Path.Combine(Bundles.FindRoot(), "ui/dot.png"));
    private static string GetLocalPath(string name) => UPlayerPrefs.DownloadFolder + name;

    public DownloadTests()
    {
        AppFacade.Instance.AddManager<DownLoadManager>(ManagerName.DownloadManager);
        Stage.Web.IsOffline = false;
        Stage.Web.Serve(Host, (_, _) => Task.FromResult(new HttpResponseMessage(status) { Content = new ByteArrayContent(body) }));
    }

    [Fact]
    public void StoredConfigurationReplacesFailedAndInvalidResponses()
    {
        // Nothing is stored yet, so the invalid response is an error. Its message is empty, as the
        // request itself succeeded.
        Assert.Equal("error ", LoadConfiguration("", "no JSON"));
        Assert.Equal("""{"gid":"7","a":1}""", LoadConfiguration("", """{"gid":"7","a":1}"""));
        // A response with the same version isn't used, as the stored one is equivalent.
        Assert.Equal("""{"gid":"7","a":1}""", LoadConfiguration("7", """{"gid":"7","a":2}"""));
        Assert.Equal("""{"gid":"7","a":1}""", LoadConfiguration("7", "no JSON"));
        // Valid JSON isn't enough: an array is rejected like broken text, and the stored object is
        // used.
        Assert.Equal("""{"gid":"7","a":1}""", LoadConfiguration("7", "[]"));
        status = HttpStatusCode.InternalServerError;
        Assert.Equal("""{"gid":"7","a":1}""", LoadConfiguration("7", ""));
        // The stored configuration has the gid 7. It doesn't replace a failed response if version
        // 8 is expected, so the error gets through.
        Assert.StartsWith("error 500", LoadConfiguration("8", ""));
    }

    [Theory]
    [InlineData(HttpStatusCode.OK, "True")]
    [InlineData(HttpStatusCode.NoContent, "True")]
    [InlineData(HttpStatusCode.InternalServerError, "False")]
    public void OnlySuccessfulResponsesCountAsDelivered(HttpStatusCode response, string isDelivered)
    {
        status = response;
        // The status alone decides: the empty body of a 204 response also counts as delivered.
        Downloads.WebRequestPostString(Address, "{}", success => results.Add($"{success}"));
        Assert.Equal(isDelivered, WaitForResult());
    }

    [Fact]
    public void InvalidPicturesAreLoadedAgainAndNeverReplaceValidOnes()
    {
        // The damaged file makes the cached picture unusable, so it is downloaded although the
        // cache is allowed.
        SafeFile.Write(GetLocalPath("beach.png"), "half a pict");
        body = SamplePicture;
        Assert.Equal("shown", LoadPicture("beach.png", useCached: true));
        // A login page arrives with status 200, so only its content shows that it is no picture.
        // The stored picture is shown instead and its file stays unchanged. For other.png there is
        // no stored picture, so nothing is shown and no file is left.
        body = "<html>Please sign in</html>"u8.ToArray();
        Assert.Equal("shown", LoadPicture("beach.png", useCached: false));
        Assert.Equal(SamplePicture, File.ReadAllBytes(GetLocalPath("beach.png")));
        Assert.Equal("", LoadPicture("other.png", useCached: false));
        Assert.Equal(["beach.png"], Directory.GetFiles(UPlayerPrefs.DownloadFolder).Select(Path.GetFileName));
    }

    [Theory]
    [InlineData("%2E%2E%2Fx")]
    [InlineData("..%5Cx")]
    [InlineData("a/")]
    public void UnsafeFileNamesAreNotStored(string name)
    {
        body = SamplePicture;
        // Decoded, the first two names are "../x" and "..\x", and the third has nothing after its
        // slash. The bytes are still delivered; just the storing is left out.
        Downloads.GetBytes(Address + name, _ => results.Add("bytes"), useCached: true);
        Assert.Equal("bytes", WaitForResult());
        SafeFile.WaitForWrites();
        Assert.False(Directory.Exists(UPlayerPrefs.DownloadFolder) || File.Exists(Path.Combine(DataFolder, "x")));
    }

    /// <summary>Requests a configuration of which a version may be stored.</summary>
    private string LoadConfiguration(string storedVersion, string response)
    {
        body = Encoding.UTF8.GetBytes(response);
        Downloads.WebRequestGetString("9", Address + "config", [], storedVersion, (_, text) => results.Add(text), (_, error) => results.Add("error " + error));
        var result = WaitForResult();
        // The next request may read the stored file, so the writing has to be finished first.
        SafeFile.WaitForWrites();
        return result;
    }

    private string LoadPicture(string name, bool useCached)
    {
        var loading = Stage.Persistent.StartCoroutine(Downloads.GetTexture(Address + name, _ => results.Add("shown"), useCached));
        // A failed picture calls nothing back, so the end of the coroutine is awaited, not a
        // result. Joining the results would also reveal a picture shown twice.
        PlayUntil(() => loading.IsDone);
        var result = string.Join(' ', results);
        results.Clear();
        return result;
    }

    private string WaitForResult()
    {
        PlayUntil(() => results.Count > 0);
        var result = results[0];
        results.Clear();
        return result;
    }
}
