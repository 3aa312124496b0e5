using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The one typed way to ask the service. The player's secret goes along, and the answer comes on the main thread:
/// <code>Ask.For&lt;Done&gt;(FriendPaths.End, new Parting(id), done => Show(done is not null));</code>
/// </summary>
public static class Ask
{
    private const int LongestWait = 5;

    /// <param name="path">At the service, or a whole address.</param>
    /// <param name="answered">Gets null if no answer comes that can be read.</param>
    public static void For<T>(string path, object question, Action<T?> answered) where T : class
    {
        var (address, body) = (path.Contains("://") ? path : Const.Cloud(path), JsonConvert.SerializeObject(question));
        Secret.Send(headers => new Request(address) { Body = body, Headers = headers, TimeOut = LongestWait }, answer =>
            answered(answer.Succeeded ? Read<T>(path, answer.Text) : null));
    }

    private static T? Read<T>(string path, string answer) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(answer); }
        catch (JsonException)
        {
            KeelLog.Log.Info($"The answer of {path} can't be read");
            return null;
        }
    }
}
