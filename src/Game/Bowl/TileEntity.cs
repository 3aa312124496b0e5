using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>A thing of the bowl: in the heap it is a body among others, in the tray and on its way there it goes where it is sent.</summary>
public sealed class TileEntity(Heap heap, string pId, Model model)
{
    private const float Held = 1.1f, SlotSize = 0.37f;

    private SolidBody? body;
    private (Vector3 Place, Quaternion Turn, float Scale) from, to;
    private float way, time;
    private float growing, growth;
    private float held = 1;

    public string Id => pId;
    public Model Model => model;
    public float originScale => heap.Size;

    public Vector3 Place { get; private set; }
    public Quaternion Turn { get; private set; } = Quaternion.Identity;
    public float Scale { get; private set; } = heap.Size;
    /// <summary>It has vanished with its match.</summary>
    public bool Hidden { get; set; }
    public bool InHeap => body is not null;
    /// <summary>Under the player's finger.</summary>
    public bool IsHeld => held > 1;

    internal SolidBody? Body => body;

    public void PutAt(Vector3 place, Quaternion turn)
    {
        (Place, Turn) = (place, turn);
        if (body is null) return;
        (body.Position, body.Turn, body.Speed, body.Spin) = (place, turn, default, default);
    }

    public void EnablePhysics(bool enable)
    {
        if (enable == InHeap) return;
        if (enable) body = heap.Add(this);
        else
        {
            body!.Remove();
            body = null;
        }
    }

    /// <summary>It stays where it is, whatever happens around it.</summary>
    public void LockRotate()
    {
        if (body is not null) body.Still = true;
    }

    public void OnMouseHoldDown() => held = Held;
    public void OnMouseHoldLeave() => held = 1;

    /// <summary>Out of the heap, small, and with its best side to the front.</summary>
    public void OnEnterEliminateArea()
    {
        OnMouseHoldLeave();
        EnablePhysics(false);
        growing = 0;
    }

    /// <summary>Back into the heap, where it grows to its own size.</summary>
    public void OnEnterChessboardArea(float resumeOriginScaleTime)
    {
        way = time = 0;
        EnablePhysics(true);
        (growing, growth) = (resumeOriginScaleTime, 0);
    }

    /// <summary>Small enough for a slot of the tray.</summary>
    private float InTray => SlotSize / model.Reach;

    /// <summary>Sends it to a place in the tray.</summary>
    public void MoveTo(Vector3 place, float seconds)
    {
        if (way > 0 && to.Place == place) return;
        (from, to) = ((Place, Turn, Scale), (place, Heap.Facing(model), originScale * InTray));
        (way, time) = (seconds, 0);
    }

    public void Step(float seconds)
    {
        if (body is not null) (Place, Turn) = (body.Position, body.Turn);
        if (growing > 0)
        {
            growth = Math.Min(growth + seconds / growing, 1);
            Scale = originScale * float.Lerp(InTray, 1, growth * growth * growth * growth);
            if (growth >= 1) growing = 0;
        }
        else if (body is not null) Scale = originScale * held;
        if (way <= 0) return;
        time = Math.Min(time + seconds, way);
        var share = time / way;
        share *= 2 - share;
        Place = Vector3.Lerp(from.Place, to.Place, share);
        Turn = Quaternion.Slerp(from.Turn, to.Turn, share);
        Scale = float.Lerp(from.Scale, to.Scale, share);
        if (time >= way) way = 0;
    }
}
