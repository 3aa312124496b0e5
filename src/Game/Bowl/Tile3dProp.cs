namespace Quillet.Game.Bowl;

/// <summary>The waiting times of a prop.</summary>
/// <param name="pCd">After so many seconds it can be used again.</param>
/// <param name="pEffectTime">So long it keeps others from being used.</param>
/// <param name="pPostTime">So long no tap is taken.</param>
public sealed class Tile3dProp(int pId, float pCd, float pEffectTime, float pPostTime)
{
    private readonly List<Tile3dProp> mutualProp = [];
    private float cdLeftTime, effectLeftTime, postLeftTime;

    public int id => pId;
    public bool EffectFinish => effectLeftTime <= 0;
    public bool IsPost => postLeftTime > 0;

    /// <summary>While one of these takes effect, this one can't be used.</summary>
    public void AddMutualProp(params Tile3dProp?[] props)
    {
        foreach (var prop in props)
            if (prop is not null && !mutualProp.Exists(known => known.id == prop.id)) mutualProp.Add(prop);
    }

    public void Use() => (cdLeftTime, effectLeftTime, postLeftTime) = (pCd, pEffectTime, pPostTime);

    public void Update(float elapse)
    {
        cdLeftTime -= elapse;
        effectLeftTime -= elapse;
        postLeftTime -= elapse;
    }

    public bool CanUse(List<Func<bool>>? otherCheckEvent = null) =>
        otherCheckEvent?.Exists(static check => !check()) != true && mutualProp.TrueForAll(static prop => prop.EffectFinish) && cdLeftTime <= 0;
}
