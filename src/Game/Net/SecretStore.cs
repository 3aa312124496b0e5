using Quillet.Service.Endpoints;

namespace Quillet.Game;

/// <summary>
/// Stores the player's secret for each service. The game gets a new secret whenever the service has lost its data. Older ones are kept, because they can
/// be right again if the service has restored a backup.
/// </summary>
public static class SecretStore
{
    /// <summary>How many older secrets are kept for each service.</summary>
    public const int MaxOlderSecrets = 20;

    /// <summary>The secrets that the service has rejected.</summary>
    private static readonly PerStage<HashSet<string>> RejectedSecrets = new(static () => []);

    /// <summary>The address at which the service gives out secrets.</summary>
    public static string Address => Const.GetCloudUrl(PlayerEndpoints.SecretPath);

    /// <summary>The key under which the secret is stored. It contains the service's address, because each service has its own secret.</summary>
    public static string PrefKey => PrefKeys.Secret + Address;

    /// <summary>The player's secret; empty if there is none.</summary>
    public static string Current { get => UPlayerPrefs.GetString(PrefKey); set => UPlayerPrefs.SetString(PrefKey, value); }

    private static string OlderSecretsKey => PrefKeys.OlderSecrets + Address;

    /// <summary>
    /// Called if the service doesn't know the current secret. Replaces it by an older one that hasn't been rejected. If there is none, the next request
    /// gets a new secret. The current secret is kept among the older ones.
    /// </summary>
    public static void SwitchToOlder()
    {
        if (Current is not { Length: > 0 } current) return;
        RejectedSecrets.Value.Add(current);
        var olderSecrets = UPlayerPrefs.GetString(OlderSecretsKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var next = olderSecrets.FirstOrDefault(static secret => !RejectedSecrets.Value.Contains(secret));
        var keptSecrets = olderSecrets.Where(secret => secret != next).Append(current).TakeLast(MaxOlderSecrets);
        UPlayerPrefs.SetString(OlderSecretsKey, string.Join(' ', keptSecrets));
        if (next is null) UPlayerPrefs.DeleteKey(PrefKey);
        else Current = next;
    }

    /// <summary>Called when the service has accepted a secret or sent a new one. All older secrets can then be tried again.</summary>
    public static void ForgetRejected() => RejectedSecrets.Value.Clear();
}
