namespace Quillet.Engine;

/// <summary>
/// The position, scale and rotation to which a node returns after a punch animation (a short shake). They stay right if a punch starts while another
/// one is playing.
/// </summary>
internal sealed class PunchRestValues
{
    public RestValue<Vec2> Position, Scale;
    public RestValue<float> Rotation;

    internal struct RestValue<T> where T : IEquatable<T>
    {
        private T rest;

        /// <summary>The latest value that a punch animation has set.</summary>
        private T lastShown;

        /// <summary>Returns the value to which the node must return after a punch animation that starts now.</summary>
        public T GetRest(T current)
        {
            // The current value comes from an earlier punch animation. The node must return to the value that it had before that one.
            if (current.Equals(lastShown)) return rest;
            rest = current;
            return current;
        }

        /// <summary>Remembers a value that a punch animation sets, and returns it.</summary>
        public T Remember(T shown)
        {
            lastShown = shown;
            return shown;
        }
    }
}
