using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Asks the service: the one typed way. The player's secret goes along, and the answer comes on the main thread.</summary>
public static class Ask
{
    private const int LongestWait = 5;

    /// <param name="answered">Gets null if there was no answer that can be read.</param>
    public static void For<T>(string path, object question, Action<T?> answered) where T : class => Secret.Show(headers =>
        Stage.Web.Send(new Request(path.Contains("://") ? path : Const.Cloud(path)) { Body = JsonConvert.SerializeObject(question), Headers = headers, TimeOut = LongestWait }, answer =>
            answered(answer.Succeeded ? CUtils.Guard(() => JsonConvert.DeserializeObject<T>(answer.Text), null) : null)));
}
