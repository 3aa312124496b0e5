using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Where an installation came from, as the attribution service writes it.</summary>
public sealed class AFConversionEntity
{
    private static readonly PerStage<AFConversionEntity?> _instance = new();

    public string? install_time, af_tranid, campaign, is_first_launch, af_message;
    /// <summary>Who showed the ad.</summary>
    public string media_source = "";
    /// <summary>"Organic" for somebody who came by themselves.</summary>
    public string af_status = "";
    public string campaign_id = "", af_c_id = "", af_channel = "";
    public string? adgroup_id, adset_id, site_id, ad_id;

    /// <summary>That of the player. None until the service has told it in this run.</summary>
    public static AFConversionEntity? instance { get => _instance.Value; set => _instance.Value = value; }

    /// <summary>None when it can't be read.</summary>
    public static AFConversionEntity? Parse(string text)
    {
        try { return JsonConvert.DeserializeObject<AFConversionEntity>(text); }
        catch (JsonException error)
        {
            KeelLog.Log.Warning($"Where the player came from can't be read: {error.Message}");
            return null;
        }
    }
}
