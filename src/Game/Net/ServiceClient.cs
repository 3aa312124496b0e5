using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The one typed way to ask the service. The player's secret goes along, and the answer comes on the main thread:
/// <code>Ask.For&lt;Done&gt;(FriendPaths.End, new Parting(id), done => Show(done is not null));</code>
/// Older addresses want forms or other verbs, so whoever asks them makes the request:
/// <code>Ask.For&lt;Reply&lt;ReportWordData&gt;>(new Request(address), reply => Use(reply.data), error => { });</code>
/// </summary>
public static class ServiceClient
{
    private const int LongestWait = 5;

    /// <param name="path">At the service, or a whole address.</param>
    /// <param name="answered">Gets null if no answer comes that can be read.</param>
    public static void Send<T>(string path, object question, Action<T?> answered) where T : class
    {
        var (address, body) = (path.Contains("://") ? path : Const.GetCloudUrl(path), JsonConvert.SerializeObject(question));
        Send<T>(headers => new Request(address) { Body = body, Headers = headers, TimeOut = LongestWait }, answered, _ => answered(null));
    }

    /// <summary>A question that anybody may ask.</summary>
    /// <param name="failed">Told why no answer came that can be read.</param>
    public static void Send<T>(Request question, Action<T> answered, Action<string> failed) where T : class =>
        Stage.Web.Send(question, answer => Take(answer, answered, failed));

    /// <summary>A question of this player.</summary>
    /// <param name="ask">Makes the request with the headers that show who asks.</param>
    public static void Send<T>(Func<IReadOnlyList<(string Name, string Value)>, Request> ask, Action<T> answered, Action<string> failed) where T : class =>
        PlayerSecret.SendAuthenticated(ask, answer => Take(answer, answered, failed));

    private static void Take<T>(Request answer, Action<T> answered, Action<string> failed) where T : class
    {
        if (!answer.Succeeded) failed(answer.Error!);
        else if (Read<T>(answer.Text) is { } read) answered(read);
        else
        {
            KeelLog.Log.Info($"The answer of {answer.Address.Split('?')[0]} can't be read");
            failed("It can't be read");
        }
    }

    private static T? Read<T>(string answer) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(answer); }
        catch (JsonException) { return null; }
    }
}
