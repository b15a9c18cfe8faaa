using System.Numerics;
using Strip;
using Vyro;

Vector3[] wheels = [new(-0.75f, 0.45f, 1.3f), new(0.75f, 0.45f, 1.3f), new(-0.75f, 0.45f, -1.3f), new(0.75f, 0.45f, -1.3f)];
void Show(string name, CarDesc d, float shift = 7400)
{
    var run = new StripRun(d, wheels, new Driver(0.5f, shift));
    Console.WriteLine($"{name}: y {run.Car.Position.Y} spring? rpm {run.Car.Rpm} v {run.Car.PhysCar.GetRigidBody().velocity.X}");
    Console.WriteLine(run.Measure());
}
Show("default auto", new CarDesc());
var m = new CarDesc(); m.transmission.gearShiftType = GearShiftType.Manual; Show("default manual", m);
CarDesc Sample()
{
    var d = new CarDesc();
    d.weight.mass = 1500; d.weight.bounds.center = new(0, 0.6f, 0); d.weight.bounds.extents = new(0.9f, 0.7f, 2.2f);
    d.weight.frontPercent = 52; d.weight.upPercent = 35;
    d.engine.maxTorque = 400; d.engine.maxTorqueRPM = 4500; d.engine.revLimiter = 8000;
    d.gearBox.gears = [3.4f, 2.2f, 1.6f, 1.25f, 1, 0.85f]; d.gearBox.finalDrive = 3.9f;
    d.transmission.clutchMaxTorque = 900; d.transmission.gearShiftType = GearShiftType.Manual; d.transmission.gearType = GearType.GEAR_RWD;
    foreach (var t in new[] { d.frontTyre, d.rearTyre }) { t.width = 255; t.profile = 40; t.discDiam = 18; }
    return d;
}
Show("sample RWD sport", Sample());
var s = Sample(); s.frontTyre.tyreType = s.rearTyre.tyreType = TyreType.Drag; Show("drag", s);
s = Sample(); s.transmission.gearType = GearType.GEAR_FWD; Show("fwd", s);
s = Sample(); s.transmission.gearType = GearType.GEAR_AWD; Show("awd", s);
s = Sample(); s.transmission.gearType = GearType.GEAR_4WD; Show("4wd", s);
s = Sample(); s.engine.maxTorque = 900; s.transmission.clutchMaxTorque = 1500; s.frontTyre.tyreType = s.rearTyre.tyreType = TyreType.Drag; Show("900", s);
