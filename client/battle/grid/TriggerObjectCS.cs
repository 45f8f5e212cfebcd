/*
 * Shows or hides a prop by comparing a counter, asked from the world by _StateID, with
 * _StateCount. CreateByTextData loads the prop and fills it from text; OnCreate enters it in a
 * static list, and UpdateState goes through that list. A change of the test's result shows the
 * object at once, while hiding leaves the animator time first. The grid methods convert between
 * the prop's local position and the cell of its footprint's corner.
 */
namespace LanternDrift.Client;

/// <summary>A gate or another prop that shows while one of the simulation's counters passes its test.</summary>
public sealed class TriggerObjectCS : Component
{
    /// <summary>How long its animator may take to hide it.</summary>
    private const float HideSeconds = 1;

    private const int Shown = 0;
    private const int Hidden = 1;

    private static readonly List<TriggerObjectCS> _objs = [];
    private static readonly int _stateHash = Animator.Id("State");
    private static readonly int _fireHash = Animator.Id("Fire");

    // The footprint in cells.
    [Bound] public int _SizeX = 1;
    [Bound] public int _SizeY = 1;

    // The cell of the footprint's corner.
    [Bound] public int _PosX;
    [Bound] public int _PosY;

    [Bound] public int _StateID;
    [Bound] public CompareType _CompareType = CompareType.More;
    [Bound] public int _StateCount;

    private Animator? _animator;
    private bool _active = true;

    /// <summary>On the world's clock: cards that come in between must not cut its way out short.</summary>
    private double _hidesAt;

    public int _index { get; set; }

    public static void CreateByTextData(int index, string address, string text, SceneObject parent) =>
        LoadFileManager.LoadAndInstantiate<SceneObject>(address, parent).Completed += obj =>
        {
            if (obj?.Add<TriggerObjectCS>() is not { } prop) return;
            prop._index = index;
            // OnStart tests with the fields that this fills, so the text has to be read before it
            // runs.
            prop.PasteTextData(text);
        };

    public static void UpdateState()
    {
        // By index, since a foreach would throw if an update added or removed a prop.
        for (var i = 0; i < _objs.Count; i++)
            _objs[i].UpdateByState();
    }

    /// <summary>Three numbers between commas; any other count of them reads as zero.</summary>
    public static Vector3 StringToVector3(string text) =>
        text.Split(',') is [var x, var y, var z] ? new Vector3(float.Parse(x), float.Parse(y), float.Parse(z)) : Vector3.Zero;

    /// <summary>
    /// Keeps two decimals, so 1.234 comes back from the text as 1.23.
    /// </summary>
    public static string Vector3ToString(Vector3 vector) => $"{vector.X:0.00},{vector.Y:0.00},{vector.Z:0.00}";

    /// <summary>Reads position, angles, scale and the seven whole numbers in their order here, between semicolons.</summary>
    public void PasteTextData(string text)
    {
        // Everything is parsed before the first field is set, so a bad text leaves the prop as it
        // was.
        if (!TryRead(text, out var vectors, out var numbers))
        {
            Log.Error($"PasteTextData error : {text}");
            return;
        }

        SceneObject.LocalPosition = vectors[0];
        SceneObject.LocalAngles = vectors[1];
        SceneObject.LocalScale = vectors[2];
        _SizeX = numbers[0];
        _SizeY = numbers[1];
        _PosX = numbers[2];
        _PosY = numbers[3];
        _StateID = numbers[4];
        // The cast accepts any number; CheckState answers false for one that has no case, which
        // keeps the prop hidden.
        _CompareType = (CompareType)numbers[5];
        _StateCount = numbers[6];
    }

    public bool CheckState()
    {
        // Without a world the count is 0, which still passes a test such as MoreEqual 0.
        var count = World.Instance is { } world ? World.GetTriggerStateC.DoInOut(world, _StateID, 0).v1 : 0;
        return _CompareType switch
        {
            CompareType.Equal => count == _StateCount,
            CompareType.MoreEqual => count >= _StateCount,
            CompareType.More => count > _StateCount,
            CompareType.LessEqual => count <= _StateCount,
            CompareType.Less => count < _StateCount,
            _ => false,
        };
    }

    public void UpdateByState()
    {
        if (CheckState() != _active) Switch();
        // Hiding happens only in a call to this method, the first at or after _hidesAt. If the
        // test passes again before that, Switch turns _active back on and the object never goes
        // away.
        if (!_active && Time.WorldNow >= _hidesAt) SceneObject.Active = false;
    }

    /// <summary>The cell at which the footprint begins, where the prop stands now.</summary>
    public GridPosition ToGrid()
    {
        if (SceneObject.GetInParents<World>() is not { } world) return GridPosition.Zero;

        // In a world 20 cells wide with cells of size 1, a prop one cell wide has its middle at
        // -9.5 in cell 0. At x = -7.5 that gives -7.5 + 9.5 = 2, and adding 0.5 before the floor
        // rounds to the nearest cell.
        var cell = SceneObject.LocalPosition / world._GridSize - MiddleAtFirstCell(world);
        return new GridPosition((int)MathF.Floor(cell.X + 0.5f), (int)MathF.Floor(cell.Z + 0.5f));
    }

    public void SetGrid(GridPosition cell)
    {
        (_PosX, _PosY) = cell;
        // The reverse of ToGrid: cell 2 of 20 gives -9.5 + 2 = -7.5. The local height becomes 0,
        // and without a world above it only the cell is stored.
        if (SceneObject.GetInParents<World>() is { } world)
            SceneObject.LocalPosition = (MiddleAtFirstCell(world) + new Vector3(cell.x, 0, cell.y)) * world._GridSize;
    }

    /// <param name="setGrid">Also snaps the prop onto its cell.</param>
    public void UpdateGrid(bool setGrid)
    {
        if (_SizeX == 0 || _SizeY == 0) return;
        if (setGrid) SetGrid(ToGrid());
        else (_PosX, _PosY) = ToGrid();
    }

    protected override void OnCreate() => _objs.Add(this);

    protected override void OnStart()
    {
        // The first state applies without the delay of Switch: a prop whose test fails is inactive
        // by the end of this method.
        _active = CheckState();
        _animator = SceneObject.Get<Animator>();
        if (_animator is not null && !_active)
        {
            // Set before the object goes inactive below, so that the hidden state given to the
            // animator is kept.
            _animator.KeepStateWhileHidden = true;
            Animate(_animator);
        }

        SceneObject.Active = _active;
    }

    protected override void OnDestroy() => _objs.Remove(this);

    private static bool TryRead(string text, out Vector3[] vectors, out int[] numbers)
    {
        const int vectorCount = 3;
        const int numberCount = 7;
        vectors = [];
        numbers = [];
        var parts = text.Split(';');
        // Exactly ten parts: a semicolon at the end makes eleven and the text is refused.
        if (parts.Length != vectorCount + numberCount) return false;

        try
        {
            // A vector with two numbers passes as zero, while one with three parts that are not
            // numbers throws and fails the whole text.
            vectors = Array.ConvertAll(parts[..vectorCount], StringToVector3);
            numbers = Array.ConvertAll(parts[vectorCount..], int.Parse);
            return true;
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            return false;
        }
    }

    private void Switch()
    {
        _active = !_active;
        if (_active) SceneObject.Active = true;
        else _hidesAt = Time.WorldNow + (_animator is null ? 0 : HideSeconds);

        if (_animator is not null) Animate(_animator);
    }

    private Vector3 MiddleAtFirstCell(World world) => new Vector3(_SizeX - world.CellsX, 0, _SizeY - world.CellsY) / 2;

    private void Animate(Animator animator)
    {
        animator.SetInt(_stateHash, _active ? Shown : Hidden);
        animator.SetTrigger(_fireHash);
    }
}
