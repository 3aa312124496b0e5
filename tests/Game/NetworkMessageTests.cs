/*
 * Exercises the two ways the game talks to a server: NetworkManager, which routes answers to
 * handlers by numeric code, and KFDownloadManager, which reports to a listener by transaction id.
 * The constructor starts the game and then connects it to the service in the process. All outcomes
 * land as text in one list, and tests play frames until it has the expected length. One test
 * replaces the service with a web host of its own to see what is sent.
 */
using System.Collections.Concurrent;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Messages with numeric codes, and downloads, answered by the service in the game's process.</summary>
public class NetworkMessageTests : GameTest
{
    /// <summary>
    /// Paths that the service knows. Others, such as "/nowhere", are answered with 404.
    /// </summary>
    private const string Time = "/api/glyphFair/checkCurTime", Register = "/quilletRegister";

    /// <summary>Results of messages and downloads, in order.</summary>
    private readonly List<string> results = [];

    /// <summary>
    /// Writes into the same list as the message handlers, which keeps the order across both.
    /// </summary>
    private readonly Listener listener;

    public NetworkMessageTests()
    {
        listener = new(results.Add);
        StartGame();
        GoOnline();
    }

    private static NetworkManager Network => AppFacade.Instance.GetNetworkManager;
    private static KFDownloadManager Downloads => KFDownloadManager.Instance;

    private static string GetUrl(string path) => ServiceConnection.Address + path;

    private sealed class Listener(Action<string> addResult) : IDownloadListener
    {
        public void OnError(int transactionId, string errorMessage) => addResult($"{transactionId} {errorMessage}");
        public void OnSuccess(int transactionId, byte[] bytes) => addResult($"{transactionId} ok");
    }

    [Fact]
    public void EachMessageReachesItsHandlerOnce()
    {
        // Registered first for code 7 and removed again below. Had the removal gone by code alone,
        // the second handler would be lost too; had it failed, this one could throw.
        var first = new PacketHandler(7, static _ => throw new InvalidOperationException("not me"));
        Network.SetHandler(first);
        Network.SetHandler(new PacketHandler(7, answer => results.Add($"{answer.Status} {answer.AsString()}")));
        Network.RemoveHandler(first);
        Network.SetUrl(GetUrl(Register));
        Network.SendMessage(7, new ReqLoginData { DeviceId = "abc" });
        // A new address only affects later messages.
        Network.SetUrl(GetUrl("/nowhere"));
        // Waits before the next message, because that one goes to the new address and the order of
        // the results is compared.
        PlayUntil(() => results.Count == 1);
        // The callback passed along runs before the registered handler, and both hear of the
        // failure.
        Network.SendMessage(7, "text", (status, _) => results.Add($"first {status}"));
        PlayUntil(() => results.Count == 3);
        // Success doesn't require code 200: the answer with 201 counts as well.
        Assert.Equal(["""Success {"code":201,"storeId":""}""", "first Error", """Error {"code":500}"""], results);

        Network.SendMessage(8, 1);
        PlayUntil(() => Errors.Count > 0);
        // An answer without a handler is logged with its code instead of being dropped silently.
        Assert.Contains("missing a handler. OpCode: 8", Errors[0]);
        Errors.Clear();
    }

    [Fact]
    public void GroupOfDownloadsReportsOneResult()
    {
        // A group fails as a whole: the address that works gets no "ok" of its own.
        var group = Downloads.GetBytes(listener, [GetUrl(Time), GetUrl("/nowhere"), GetUrl("/nowhere/else")], 5);
        PlayUntil(() => results.Count == 1);
        // Any late report from the remaining addresses would arrive in this second and make the
        // list too long.
        PlayFor(1);
        Assert.Equal([$"{group} 404 Not Found"], results);

        results.Clear();
        // Here each address has its own file name, and "ok" comes once, after both.
        group = Downloads.GetBytes(listener, [new MultiDownloadMeta(GetUrl(Time), "a/time"), new MultiDownloadMeta(GetUrl(Time), "b")], 5);
        PlayUntil(() => results.Count == 1);
        Assert.Equal([$"{group} ok"], results);
        Assert.True(File.Exists(UPlayerPrefs.DownloadFolder + "Buffer/a/time"));
    }

    [Fact]
    public void FormIsSentToAllAddressesOfAGroup()
    {
        // Filled by an asynchronous handler that may run on several threads at once, hence the
        // concurrent queue.
        var forms = new ConcurrentQueue<string>();
        Stage.Web.Serve("files.invalid", async (request, _) =>
        {
            forms.Enqueue(await request.Content!.ReadAsStringAsync());
            return new HttpResponseMessage { Content = new StringContent("ok") };
        });
        var group = Downloads.PostBytes(listener, ["http://files.invalid/a", "http://files.invalid/b"], [("id", "5")], 5);
        PlayUntil(() => results.Count == 1);
        // One result for the group, although the host received two requests.
        Assert.Equal([$"{group} ok"], results);
        // Both forms are alike, so the order in which the requests came in doesn't matter.
        Assert.Equal(["id=5", "id=5"], forms);
    }

    [Fact]
    public void DownloadedFileIsReusedOfflineAndUnsafeNamesAreRejected()
    {
        // Stores the answer under "kept", which the offline request below relies on.
        var id = Downloads.GetBytes(listener, GetUrl(Time), 5, "kept");
        PlayUntil(() => results.Count == 1);
        Stage.Web.IsOffline = true;
        Downloads.GetBytes(listener, GetUrl(Time), 5, "kept");
        PlayFrame();
        // Ids count up by one per request, even when the file is taken from the disk.
        Assert.Equal([$"{id} ok", $"{id + 1} ok"], results);

        // Climbing out of the folder with ".." is refused with an error to the listener, not an
        // exception.
        Downloads.GetBytes(listener, GetUrl(Time), 5, "../store.db");
        PlayFrame();
        Assert.EndsWith("has no file name", results[2]);
        // A folder with the same name makes the download fail.
        GoOnline();
        // Must exist before the download, whose file then can't be written under that name.
        Directory.CreateDirectory(UPlayerPrefs.DownloadFolder + "folder");
        Downloads.GetBytes(listener, GetUrl(Time), 5, "folder");
        PlayUntil(() => results.Count == 4);
        Assert.DoesNotContain(" ok", results[3]);
    }
}
