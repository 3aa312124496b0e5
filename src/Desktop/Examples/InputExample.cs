using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>A node that answers the pointer itself.</summary>
internal static class InputExample
{
    public static Node Create() => new Node
    {
        Children = [
            new Coin { X = -120 },
            new Coin { X = 120 },
            new Caption("Drag the coins", Heading, Blue) { Y = 220 },
        ],
    };

    private sealed class Coin : Panel, IPointerTarget, IDragTarget
    {
        private Vec2 grip;

        public Coin() => (Touchable, Picture, Size) = (true, "ui/icon-coin", (160, 160));

        /// <summary>Round for the pointer too.</summary>
        protected override bool ContainsPoint(Vec2 local, Vec2 size) => local.Length < size.X / 2;

        void IPointerTarget.OnEnter() => this.ScaleTo(1.1f, 0.15f);
        void IPointerTarget.OnExit() => this.ScaleTo(1, 0.15f);

        bool IDragTarget.WantsDrag(Vec2 direction) => true;

        void IDragTarget.OnDragStart(Vec2 screen)
        {
            ToFront();
            grip = Position - Picking.ScreenToLocal(Parent!, screen);
        }

        void IDragTarget.OnDrag(Vec2 screen) => Position = grip + Picking.ScreenToLocal(Parent!, screen);
    }
}
