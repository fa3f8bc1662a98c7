namespace Match3.ECS.View;

/// <summary>The explosion of one cell.</summary>
public interface IExplosionView
{
    /// <summary>Seconds until it is seen.</summary>
    float StartDelay { set; }

    /// <summary>How fast it loses its light.</summary>
    float BrightDecrease { set; }
}

/// <summary>A view that moves by itself and needs the run's mover for that.</summary>
public interface IMoverUser
{
    void SetMover(IRegularMover mover);
}

/// <summary>The breaking of a blocker that looks different with each life.</summary>
public interface IBreakView
{
    void SetBreakLives(int lives);
}

/// <summary>A hat that items come out of.</summary>
public interface IHatView
{
    void Init(IntVector2 cell, HatParams hat);
}
