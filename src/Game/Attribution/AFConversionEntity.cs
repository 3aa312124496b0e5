using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The attribution of an installation: the ad campaign that led to it, if any. The field names are those of the attribution service.</summary>
public sealed class AFConversionEntity
{
    private static readonly PerStage<AFConversionEntity?> InstancePerStage = new();

    public string? install_time, af_tranid, campaign, is_first_launch, af_message;

    /// <summary>The network that showed the ad.</summary>
    public string media_source = "";

    /// <summary>"Organic" if the player found the game without an ad.</summary>
    public string af_status = "";

    public string campaign_id = "", af_c_id = "", af_channel = "";
    public string? adgroup_id, adset_id, site_id, ad_id;

    /// <summary>The attribution of this installation. Null until the attribution service has sent it after the start.</summary>
    public static AFConversionEntity? Instance { get => InstancePerStage.Value; set => InstancePerStage.Value = value; }

    /// <summary>Parses the JSON that the attribution service has sent. Returns null if it isn't valid.</summary>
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
