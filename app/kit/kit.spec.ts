import angular from 'angular';
import {
  Component,
  Injectable,
  Pipe,
  KIT,
  inject,
  later,
  configure,
  onRun,
  Configurable,
  constant,
} from '.';

declare module '.' {
  interface Services {
    greeter: Greeter;
    greeterProvider: GreeterProvider;
    PLACE: string;
  }
}

@Injectable('clock')
class Clock {
  readonly hour = 9;
}

interface Greeter {
  greet(name: string): string;
}

@Configurable('greeter')
class GreeterProvider {
  word = 'Hello';
  $get(): Greeter {
    const clock = inject(Clock);
    return { greet: (name) => `${this.word} ${name}, it is ${clock.hour}` };
  }
}

@Pipe({ name: 'shout' })
class ShoutPipe {
  transform(text: string) {
    return text.toUpperCase();
  }
}

@Component({
  selector: 'txGreeting',
  inputs: { name: '<' },
  template: '<b>{{ $ctrl.text | shout }}</b>',
})
class GreetingComponent {
  name!: string;
  text = '';
  readonly element = inject('$element');
  private readonly greeter = inject('greeter');
  $onInit() {
    this.text = this.greeter.greet(this.name);
  }
}
void ShoutPipe;
void GreetingComponent;

constant('PLACE', 'Rome');

describe('the kit', () => {
  it('builds services, providers, filters and components with inject()', () => {
    const app = angular.module('test', [KIT]);
    let place = '';
    configure(app, () => {
      inject('greeterProvider').word = 'Ciao';
      place = inject('PLACE');
    });
    let ran = 0;
    onRun(app, () => {
      ran = later(Clock)().hour;
    });
    const injector = angular.injector(['ng', 'test'], true);
    const scope = injector.get('$rootScope').$new();
    const element = injector.get('$compile')('<tx-greeting name="\'Ann\'"></tx-greeting>')(scope);
    scope.$digest();
    expect(element.text()).toBe('CIAO ANN, IT IS 9');
    expect([place, ran]).toEqual(['Rome', 9]);
  });

  it('says what to do when inject() comes too late', () => {
    expect(() => inject(Clock)).toThrow('was called too late');
  });
});
