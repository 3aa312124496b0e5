using System.Text;
using Newtonsoft.Json;
using Quillet.Service;
using Quillet.Service.Endpoints;

namespace Quillet.Tests.Service;

/// <summary>Games as a service meets them: each shows the secret that it once got.</summary>
internal sealed class Secrets
{
    private readonly Dictionary<string, string> known = [];

    /// <summary>The header of the game on that device.</summary>
    public string GetHeader(GameService service, string device)
    {
        if (known.TryGetValue(device, out var header)) return header;
        var answer = service.Handle(new("POST", PlayerEndpoints.SecretPath, "", "{}"), TestContext.Current.CancellationToken).Result;
        return known[device] = ServiceRequest.BearerPrefix + JsonConvert.DeserializeObject<SecretResponse>(Encoding.UTF8.GetString(answer.Bytes))!.Secret;
    }
}
