/*
 * Tests model templates on their own, without a battle. Load instantiates a prefab and returns its
 * Animator and FigureView; a test sets animator parameters, lets time pass and reads the resulting
 * pose values from the figure. This ties the parameter names and state timings in the templates to
 * what the figure shows.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class UnitTemplateTests() : TestRun(typeof(World).Assembly)
{
    /// <summary>
    /// The way is in degrees, with left negative: (0, 1) gives -90. The values 0.7 ahead and 1 to
    /// the right, about 55 degrees by arctangent, give 45. Standing still leaves walk at 0 and the
    /// way at -90.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1, 0)]
    [InlineData(0, 1, 1, -90)]
    [InlineData(0.7f, -1, 1, 45)]
    [InlineData(-1, 0, 1, -180)]
    [InlineData(0, 0, 0, -90)]
    public void A_keeper_walks_the_way_that_its_blend_values_say(float ahead, float left, float walk, float way)
    {
        var (animator, figure) = Load("actor/actor_101");
        animator.SetFloat(Animator.Id("WalkDirBlendX"), ahead);
        animator.SetFloat(Animator.Id("WalkDirBlendY"), left);
        StepSeconds(0.3f);

        Assert.Equal((walk, way), (figure.Walk, MathF.Round(figure.Way)));
    }

    [Fact]
    public void A_creature_walks_attacks_flashes_and_is_gone_when_its_death_ends()
    {
        var (animator, figure) = Load("mob/mob_501");
        animator.SetInt("State", 1);
        animator.SetInt("Skill", 1);
        animator.SetTrigger("UseSkill");
        animator.SetTrigger("HitEmission");
        StepSeconds(0.18f);
        // At 0.18 seconds the attack is midway, and the hit value is back at 0 while the glow has
        // not yet faded.
        Assert.True(figure is { Walk: 1, Act: > 0 and < 1, Hit: 0, Emission.R: > 0 });

        animator.SetBool("Death", true);
        // The length comes from the animator's own state, so a longer or shorter death needs no
        // change here. Dying also has to clear the attack and the glow.
        StepSeconds(animator.States.First(state => state.Name == "Death").Length + 0.05f);
        Assert.True(figure is { Gone: 1, Act: 0, Emission.R: 0 });
    }

    [Fact]
    public void A_gate_is_open_within_a_second_and_can_shut_again()
    {
        var (animator, figure) = Load("thing/gate");
        foreach (var state in new[] { 1, 0 })
        {
            animator.SetInt("State", state);
            animator.SetTrigger("Fire");
            StepSeconds(1.05f);
            // Compared without tolerance: the movement must have arrived at fully open (1) or shut
            // (0), not just come near.
            Assert.Equal(state, figure.Act);
        }
    }

    private static (Animator, FigureView) Load(string name)
    {
        var model = Assets.Get<Template>($"AddressableBundle/model/{name}.prefab").Instantiate();
        return (model.Get<Animator>()!, model.GetInChildren<FigureView>()!);
    }
}
