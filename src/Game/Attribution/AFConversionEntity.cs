using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The advertising campaign through which the player found the game. The attribution service defines the names of the fields.</summary>
public sealed class AFConversionEntity
{
    private static readonly PerStage<AFConversionEntity?> InstancePerStage = new();

    public string? install_time, af_tranid, campaign, is_first_launch, af_message;

    /// <summary>The advertising network that showed the ad.</summary>
    public string media_source = "";

    /// <summary>"Organic" if the player found the game without an ad.</summary>
    public string af_status = "";

    public string campaign_id = "", af_c_id = "", af_channel = "";
    public string? adgroup_id, adset_id, site_id, ad_id;

    /// <summary>The campaign through which this player found the game. Null until the attribution service has sent it.</summary>
    public static AFConversionEntity? Instance { get => InstancePerStage.Value; set => InstancePerStage.Value = value; }

    /// <summary>Parses the JSON from the attribution service. Returns null if the JSON is invalid.</summary>
    public static AFConversionEntity? Parse(string text)
    {
        try { return JsonConvert.DeserializeObject<AFConversionEntity>(text); }
        catch (JsonException error)
        {
            KeelLog.Log.Warning($"The attribution can't be read: {error.Message}");
            return null;
        }
    }
}
