/*
 * Declares the blocks, points and trigger points that a template can bind to the world, along with
 * the small types that hold them.
 */
namespace LanternDrift.Client;

// What a scene's author can note on its world.
public sealed partial class World
{
    [Bound] private BlockData[] _blockDatas = [];
    [Bound] private List<Vector2> _bornPoints = [];
    [Bound] private List<TriggerPointData> _triggerPoints = [];

    /// <summary>In degrees.</summary>
    public enum BlockRotate { R0 = 0, R90 = 90, R180 = 180, R270 = 270 }

    public sealed class BlockData
    {
        [Bound] public SceneObject? Obj { get; set; }

        [Bound] public BlockRotate Rotate { get; set; }
    }

    public sealed class TriggerPointData
    {
        private float _radius = 1;

        /// <summary>
        /// Code has to give the id here, since its setter is private; position and radius can
        /// change later.
        /// </summary>
        public TriggerPointData(int id) => Id = id;

        // For templates.
        private TriggerPointData()
        {
        }

        [Bound] public int Id { get; private set; }

        [Bound] public Vector2 Position { get; set; }

        [Bound] public float Radius
        {
            get => _radius;
            // A negative radius is stored as 0, so -2 reads back as 0.
            set => _radius = Math.Max(0, value);
        }
    }
}
