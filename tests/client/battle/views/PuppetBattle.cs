/*
 * Lets tests steer battle views without a running simulation. The constructor registers an answer
 * for each native call in a ScriptedLibrary, then logs in and opens the scene. An Add method
 * creates a puppet, whose uid links it to the view through Setup, and the answers look the puppet
 * up by that uid. A test changes puppet fields, and the view picks them up when it next asks, so a
 * frame usually has to be stepped before checking.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

/// <summary>The real scene, HUD and views around an idle simulation. The test moves the units and hits them.</summary>
public abstract class PuppetBattle : TestGame
{
    protected const int Emri = 101;
    protected const int Fenlo = 102;
    protected const int Wisp = 501;
    protected const int Ferryman = 591;
    protected const int Spark = 1;
    protected const int Touch = 11;
    protected const int FireBlade = 3001011;

    private readonly ScriptedLibrary _library = new();
    private readonly Dictionary<ulong, Puppet> _puppets = [];

    protected PuppetBattle(Func<RunOptions, RunOptions>? change = null) : base(change: change)
    {
        Answer<Actor>(actor => actor._UID);
        Answer<Mob>(mob => mob._UID);
        Answer<Bullet>(bullet => bullet._UID);
        // Leadership is one id compared with each actor, so switching it takes the lead from the
        // former leader at the same time.
        _library.On<Actor>("IsPlayerControlC", (actor, block) => block.WriteFlag(0, actor._ID == LeaderId));
        _library.On<Actor>("SwitchLeaderC", (actor, _) => LeaderId = actor._ID);
        _library.On<Actor>("SetRotateDirC", (actor, block) => _puppets[actor._UID].Aims = block.ReadFlag(12));
        _library.On<Actor>("CastEnterBehaviorC", (_, _) => { });
        _library.On<Mob>("GetFactionC", (_, block) => block.Write(0, 1));
        // Separates a bullet that was picked up from one that merely ended; only Collect sets this
        // flag.
        _library.On<Bullet>("IsBulletHitEndC", (bullet, block) => block.WriteFlag(0, _puppets[bullet._UID].IsCollected));
        _library.On<Bullet>("GetBattleExpRateTuneC", (_, block) => block.Write(0, 1f));
        _library.On<World>("GetTriggerStateC", (_, block) => block.Write(4, TriggerCount));

        // This comes after the registrations because the views of the opening scene may already
        // make these calls.
        LogIn();
        OpenScene();
    }

    protected static World World => World.Instance!;

    protected int LeaderId { get; set; } = Emri;

    protected int TriggerCount { get; set; }

    public override void Dispose()
    {
        GC.SuppressFinalize(this);
        _library.Dispose();
        base.Dispose();
    }

    protected static nint Hit(float damage, int bullet = FireBlade) =>
        Reports.Block(new Actor.HitMeData { bulletID = bullet, damage = damage });

    protected static string[] Numbers() => [.. Scenes.FindAll<WorldText>().Select(text => text.Text)];

    /// <summary>How many objects of that name show in the world.</summary>
    protected static int Shown(string name) =>
        World.SceneObject.Tree().Count(each => each.Name == name && each.IsActiveInHierarchy);

    protected void OpenScene()
    {
        // A former battle's World can still be set while the new scene loads, so waiting for any
        // instance would return too early.
        var before = World.Instance;
        SceneManager.Instance!.LoadScene("AddressableBundle/Scene/Battle_meadow.scene", forceEnter: true);
        StepUntil(() => World.Instance != before && UIBattle.Instance is not null);
        StepUntil(() => !UIManager.IsOpen<UILoading>());
    }

    protected Puppet PuppetOf(ulong uid) => _puppets[uid];

    /// <summary>The member has entered when this returns.</summary>
    protected Actor AddActor(int id, Vector3 position = default)
    {
        var actor = new SceneObject("Actor", World._ActorRoot).Add<Actor>();
        actor.Setup(NewPuppet(position), id);
        // These frames let the model load. The member still stays hidden until the skill action
        // below makes it enter.
        Step(2);
        actor.PlaySkillActionCS(Reports.Block(0));
        return actor;
    }

    protected Mob AddMob(int id = Wisp, Vector3 position = default)
    {
        var mob = new SceneObject("Mob", World._ActorRoot).Add<Mob>();
        mob.Setup(NewPuppet(position), id);
        return mob;
    }

    protected Bullet AddBullet(int id, Vector3 position = default)
    {
        var bullet = new SceneObject("Bullet", World._BulletRoot).Add<Bullet>();
        bullet.Setup(NewPuppet(position), id);
        return bullet;
    }

    private ulong NewPuppet(Vector3 position)
    {
        // Uids start at 1 and stay unique because no puppet is ever removed. The entry must exist
        // before Setup receives the uid, since the answers index the dictionary directly and an
        // unknown uid throws.
        var uid = (ulong)_puppets.Count + 1;
        _puppets[uid] = new Puppet { Position = position };
        return uid;
    }

    /// <summary>
    /// Registers the calls that actors, mobs and bullets share. The uid getter is passed in because
    /// the lookup has to work for each view type.
    /// </summary>
    private void Answer<T>(Func<T, ulong> uidOf) where T : NativeComponent
    {
        _library.On<T>("BindDataC", (_, _) => { });
        _library.On<T>("IsEndC", (view, block) => block.WriteFlag(0, _puppets[uidOf(view)].HasEnded));
        _library.On<T>("GetTransformC", (view, block) =>
        {
            block.Write(0, _puppets[uidOf(view)].Position);
            // Offsets are in bytes: the position's three floats fill 0 to 11, the yaw 12 to 15,
            // and the walk flag follows at 16. Bullets get no walk flag.
            block.Write(12, _puppets[uidOf(view)].Yaw);
            if (view is not Bullet) block.WriteFlag(16, _puppets[uidOf(view)].Walks);
        });
        if (typeof(T) == typeof(Bullet)) return;

        // The wanted attribute is read at offset 0 and its value written at 8. Attributes not
        // listed answer 0, so a view that needs another one must have it added here.
        _library.On<T>("GetValueFloatC", (view, block) => block.Write(8, block.Read<UnitAttribute>(0) switch
        {
            UnitAttribute.HP => _puppets[uidOf(view)].Health,
            UnitAttribute.HPMax => Puppet.FullHealth,
            UnitAttribute.Radius => 0.4f,
            _ => 0,
        }));
    }

    protected sealed class Puppet
    {
        public const float FullHealth = 200;

        /// <summary>
        /// Plain mutable fields, since nothing is pushed to the view: a change shows only once the
        /// view asks again.
        /// </summary>
        public Vector3 Position;
        public float Yaw;
        public float Health = FullHealth;
        public bool HasEnded, IsCollected, Aims, Walks;

        /// <summary>
        /// Both flags are needed: HasEnded makes the view finish, IsCollected makes that ending
        /// count as a pick-up.
        /// </summary>
        public void Collect() => HasEnded = IsCollected = true;
    }
}
