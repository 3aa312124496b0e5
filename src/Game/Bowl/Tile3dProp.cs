namespace Quillet.Game.Bowl;

/// <summary>The cooldown times of a prop, in seconds after its use.</summary>
/// <param name="pCd">The time until the prop can be used again.</param>
/// <param name="pEffectTime">The time until the props that exclude this one can be used.</param>
/// <param name="pPostTime">The time until the player can take tiles again.</param>
public sealed class Tile3dProp(int pId, float pCd, float pEffectTime, float pPostTime)
{
    private readonly List<Tile3dProp> mutualProp = [];
    private float cdLeftTime, effectLeftTime, postLeftTime;

    public int id => pId;
    public bool EffectFinish => effectLeftTime <= 0;
    public bool IsPost => postLeftTime > 0;

    /// <summary>Adds props that exclude this one: it can't be used while they take effect.</summary>
    public void AddMutualProp(params Tile3dProp?[] props)
    {
        foreach (var prop in props)
            if (prop is not null && !mutualProp.Exists(known => known.id == prop.id)) mutualProp.Add(prop);
    }

    /// <summary>Starts all cooldown times.</summary>
    public void Use()
    {
        cdLeftTime = pCd;
        effectLeftTime = pEffectTime;
        postLeftTime = pPostTime;
    }

    public void Update(float elapse)
    {
        cdLeftTime -= elapse;
        effectLeftTime -= elapse;
        postLeftTime -= elapse;
    }

    public bool CanUse(List<Func<bool>>? otherCheckEvent = null) =>
        otherCheckEvent?.Exists(static check => !check()) != true && mutualProp.TrueForAll(static prop => prop.EffectFinish) && cdLeftTime <= 0;
}
