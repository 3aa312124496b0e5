/*
 * Sends messages and downloads from the game's managers to the service in the same process.
 * Handlers and the listener write each outcome as text into one list, so a test can check the
 * wording, the order and the number of answers together. Nothing arrives until frames are played,
 * so each step waits for the list to grow.
 */
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Messages under a code, and downloads, through the game's own service.</summary>
public class MessagesTests : GameTest
{
    private const string Time = "/api/glyphFair/checkCurTime", Register = "/quilletRegister";

    /// <summary>
    /// Tests wait for exact counts in this list, so an additional entry shows up as a failure.
    /// </summary>
    private readonly List<string> told = [];
    private readonly Listener listener;

    public MessagesTests()
    {
        listener = new(told.Add);
        StartGame();
        GoOnline();
    }

    private static NetworkManager Network => AppFacade.Instance.GetNetworkManager;
    private static KFDownloadManager Downloads => KFDownloadManager.Instance;

    private static string Address(string path) => ServiceConnection.Address + path;

    /// <summary>
    /// Puts the transaction id in front, as in "3 ok", so a test can tell which request an outcome
    /// belongs to.
    /// </summary>
    private sealed class Listener(Action<string> hear) : IDownloadListener
    {
        public void OnError(int transactionId, string errorMessage) => hear($"{transactionId} {errorMessage}");
        public void OnSuccess(int transactionId, byte[] bytes) => hear($"{transactionId} ok");
    }

    [Fact]
    public void EachMessageHasOneAnswer()
    {
        // Shares code 7 with the next handler and throws if it is called. Removing it must leave
        // the other one in place.
        var first = new PacketHandler(7, static _ => throw new InvalidOperationException("not me"));
        Network.SetHandler(first);
        Network.SetHandler(new PacketHandler(7, answer => told.Add($"{answer.Status} {answer.AsString()}")));
        Network.RemoveHandler(first);
        Network.SetUrl(Address(Register));
        Network.SendMessage(7, new ReqLoginData { DeviceId = "abc" });
        // Where the next one goes doesn't matter to this one.
        Network.SetUrl(Address("/nowhere"));
        PlayUntil(() => told.Count == 1);
        // A message with its own callback is answered twice, first to the callback and then to the
        // handler of its code, which makes three entries in all.
        Network.SendMessage(7, "text", (status, _) => told.Add($"first {status}"));
        PlayUntil(() => told.Count == 3);
        Assert.Equal(["""Success {"code":201,"storeId":""}""", "first Error", """Error {"code":500}"""], told);

        // No handler is set for code 8, so the answer ends up as a logged error.
        Network.SendMessage(8, 1);
        PlayUntil(() => Errors.Count > 0);
        Assert.Contains("missing a handler. OpCode: 8", Errors[0]);
        Errors.Clear();
    }

    [Fact]
    public void AGroupOfDownloadsEndsOnce()
    {
        // One address works and two fail, yet the group reports a single failure under its one id.
        var group = Downloads.GetBytes(listener, [Address(Time), Address("/nowhere"), Address("/nowhere/else")], 5);
        PlayUntil(() => told.Count == 1);
        // Leaves time for a second report, which would break the comparison below.
        PlayFor(1);
        Assert.Equal([$"{group} 404 Not Found"], told);

        told.Clear();
        group = Downloads.GetBytes(listener, [new MultiDownloadMeta(Address(Time), "a/time"), new MultiDownloadMeta(Address(Time), "b")], 5);
        PlayUntil(() => told.Count == 1);
        Assert.Equal([$"{group} ok"], told);
        // The folder in "a/time" is created along with the file.
        Assert.True(File.Exists(UPlayerPrefs.savepath + "Buffer/a/time"));
    }

    [Fact]
    public void AFileThatIsThereNeedsNoNetworkAndNoneLiesOutside()
    {
        var id = Downloads.GetBytes(listener, Address(Time), 5, "kept");
        PlayUntil(() => told.Count == 1);
        Stage.Web.Offline = true;
        // The file name is known from the first download, so this succeeds offline, under the next
        // id.
        Downloads.GetBytes(listener, Address(Time), 5, "kept");
        PlayFrame();
        Assert.Equal([$"{id} ok", $"{id + 1} ok"], told);
        // The name would lead out of the download folder. It is refused before the network
        // matters, as the game is still offline.
        Downloads.GetBytes(listener, Address(Time), 5, "../store.db");
        PlayFrame();
        Assert.EndsWith("has no file name", told[2]);
        // Where a folder stands no file can come.
        GoOnline();
        Directory.CreateDirectory(UPlayerPrefs.savepath + "folder");
        Downloads.GetBytes(listener, Address(Time), 5, "folder");
        PlayUntil(() => told.Count == 4);
        // The space belongs to the check, since a success reads as the id followed by " ok".
        Assert.DoesNotContain(" ok", told[3]);
    }
}
