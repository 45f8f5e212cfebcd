using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class ModelViewTests : IDisposable
{
    private const float FirstYaw = 180;
    private const int Thumb = 1;
    private const int Finger = 2;

    private readonly TestGame _game = new TestGame().EnterLobby();
    private readonly UIModelView _view;

    public ModelViewTests()
    {
        var box = new SceneObject("Viewer", UIManager.GetCanvas()!.SceneObject).Add<Box>();
        box.FillParent();
        _view = box.SceneObject.Add<UIModelView>();
        _view.SetModel(ModelOf(101));
        _view.SetModel(ModelOf(102));
        _game.StepSeconds(0.5f);
    }

    private static SceneObject CameraObject => Hand.Find("ModelCamera");

    private static Vector3 Angle => Angles.Of(CameraObject.Rotation);

    private static float Distance =>
        Vector3.Distance(CameraObject.Position, Hand.Find("ModelBase").Position + new Vector3(0, 0.8f, 0));

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_last_model_stands_alone_in_the_views_picture_and_all_of_it_goes_with_the_view()
    {
        var camera = CameraObject.Get<Camera>()!;
        var model = Assert.Single(Hand.Find("ModelBase").Children);
        Assert.Equal("actor_102", model.Name);
        Assert.All(model.Tree(), part => Assert.Equal(camera.Layers, 1 << part.Layer));
        Assert.Same(Hand.Find<Image>("raw").Picture, camera.Target);

        _view.SceneObject.Destroy();
        _game.Step(2);
        Assert.True(camera.IsNull() && model.IsNull());
    }

    [Fact]
    public void A_drag_turns_the_camera_around_the_model_and_tilts_it_only_so_far()
    {
        _game.Drag(_view.SceneObject, new Vector2(120, 0));
        Assert.Equal(FirstYaw + 120, Angle.Y, 0.1f);
        Assert.Equal(2, Distance, 0.01f);

        _game.Drag(_view.SceneObject, new Vector2(0, 500));
        Assert.Equal(360 - 45, Angle.X, 0.1f);
        _game.Drag(_view.SceneObject, new Vector2(0, -500));
        Assert.Equal(-1, CameraObject.Forward.Y, 0.001f);
    }

    [Fact]
    public void Two_fingers_and_the_wheel_zoom_within_the_limits_and_turn_nothing()
    {
        var middle = Screen.Size / 2;
        foreach (var (id, side) in new[] { (Thumb, -100), (Finger, 100) })
        {
            Input.MovePointer(middle + new Vector2(side, 0), id);
            Input.PressPointer(id);
        }

        float DistanceWithFingerAt(float side)
        {
            Input.MovePointer(middle + new Vector2(side, 0), Finger);
            _game.Step();
            return Distance;
        }

        Assert.Equal(2, DistanceWithFingerAt(150), 0.01f);
        Assert.Equal(1.8f, DistanceWithFingerAt(250), 0.01f);
        Assert.Equal(1, DistanceWithFingerAt(900), 0.01f);
        Assert.Equal(FirstYaw, Angle.Y, 0.1f);

        Input.RemovePointer(Thumb);
        Input.RemovePointer(Finger);
        _game.Scroll(_view.SceneObject, notches: 20);
        Assert.Equal(3, Distance, 0.01f);
    }

    private static string ModelOf(int keeper) => GameDataManager.GetData<CDatasetActorData>(keeper)!.Value.Model;
}
