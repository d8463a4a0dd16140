#pragma once

#include <map>
#include <typeindex>

#include "engine/Service.h"
#include "net/services/AbstractService.h"

/// Holds the one object of each service class, all on the same line:
/// `ServiceFactory::GetService<MainService>()`. The application makes one factory and keeps it to its end; a
/// test makes its own, on a scripted connection.
class ServiceFactory final : public Service<ServiceFactory> {
 public:
  ServiceFactory(Ref<IConnection> connection, Ref<AppScope> scope);
  ~ServiceFactory();

  template <class T>
  static Ref<T> GetService() {
    Ref<AbstractService>& service = Get()._services[typeid(T)];
    if (!service) {
      const Ref<T> made = Make<T>();
      made->SetConnection(Get()._connection, Get()._scope);
      service = made;
    }
    return As<T>(service);
  }

 private:
  Ref<IConnection> _connection;
  Ref<AppScope> _scope;
  std::map<std::type_index, Ref<AbstractService>> _services;
};
